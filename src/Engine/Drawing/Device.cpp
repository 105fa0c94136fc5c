/*
 * Draws batches of textured quads with OpenGL ES and owns the GL objects this needs. What belongs
 * to one opening of the window lives in a single state object, made by Open() and deleted by
 * Close(). Vertices go through one shared buffer, so MakeRoom(), Upload() and Draw() have to
 * follow each other in that order. Programs are built when a look first turns up and are then
 * found by a text key. A texture gets its GL object only when it is first bound in an opening, and
 * its pending pixels are uploaded at that moment. Handles of destroyed textures wait in a locked
 * list until Draw() or Close() deletes them.
 */
#include "Engine/Drawing/Device.h"

#include <epoxy/gl.h>

#include <algorithm>
#include <atomic>
#include <bit>
#include <map>
#include <mutex>

#include "Engine/Drawing/FinishPicture.h"
#include "Engine/Drawing/Shaders.h"
#include "Engine/LoadedObjects.h"
#include "Engine/Screen.h"
#include "base/DebugLogger.h"
#include "base/Error.h"

namespace Corvane {

// A value that Apply() looks up by name in a material. The type, as GL reports it, picks the call
// that sets it.
struct Uniform {
    std::string name;
    GLint place;
    GLenum type;
};

namespace {

// 16384 quads have 65536 corners, numbered 0 to 65535. Draw() splits longer calls into pieces of
// this size.
constexpr int quadsACall = 16384;  // as many as 16-bit indices reach

// One part of a vertex. Its position in the list from AttributesOf() becomes its location in the
// shader, and the offset counts bytes from the start of the vertex.
struct Attribute {
    GLint parts;
    GLenum type;
    std::size_t offset;
};

struct Program {
    GLuint id = 0;
    // GL ignores a value set at place -1, so a program that lacks one of these needs no test
    // before it is set.
    GLint space = -1, toPixels = -1;
    std::vector<Uniform> values;  // what materials set
};

// What exists only while the window is open. The pointer to it is null while the device is closed,
// and several functions test that to do nothing then.
struct DeviceState {
    std::map<std::string, Program> programs;
    std::string key;  // key of the last look-up, kept for its memory
    GLuint vertices = 0, indices = 0;
    // Point() compares this with what the next kind needs and switches only the difference.
    GLint attributes = 0;  // how many are switched on
    // White stands in for a missing texture, so that a quad of plain colour can go through the
    // same shaders as a textured one. The sides may stay null.
    TexturePtr white, screen, sides;
};
DeviceState* device = nullptr;
// Lives outside the state of the window, so it goes on counting while the device is closed and
// over several openings.
Device::Counts countedSoFar;
std::atomic<unsigned> opened = 0;  // counts openings of the window: textures lose their contents with it

// Handles of textures that have gone. A texture may go on any thread, but its handle only on the main one. Never
// destroyed, because some textures go after main().
struct Released {
    // Guards both lists: destructors on other threads may add handles while the main thread
    // deletes them.
    std::mutex mutex;
    std::vector<GLuint> textures, framebuffers;
};
Released& released = *new Released;

// Needs the window's context. The lists are emptied in the same locked step, because GL may give a
// deleted number to a new object, which a second deletion would then hit.
void DeleteReleased() {
    const std::lock_guard lock(released.mutex);
    if (!released.textures.empty())
        glDeleteTextures(static_cast<GLsizei>(released.textures.size()), released.textures.data());
    if (!released.framebuffers.empty())
        glDeleteFramebuffers(static_cast<GLsizei>(released.framebuffers.size()), released.framebuffers.data());
    released.textures.clear();
    released.framebuffers.clear();
}

// Describes the memory layout of a kind of vertex. The order matters as much as the offsets: the
// first item goes to location 0, the next to location 1 and so on.
std::vector<Attribute> AttributesOf(VertexKind kind) {
    if (kind == VertexKind::World) {
        using Vertex = Device::WorldVertex;
        // An attribute holds at most four numbers, so the array of three vectors is passed as
        // three attributes.
        constexpr std::size_t values = offsetof(Vertex, values);
        return {{3, GL_FLOAT, offsetof(Vertex, point)}, {2, GL_FLOAT, offsetof(Vertex, uv)},
                {4, GL_FLOAT, offsetof(Vertex, color)}, {4, GL_FLOAT, values},
                {4, GL_FLOAT, values + sizeof(Vec4)},   {4, GL_FLOAT, values + 2 * sizeof(Vec4)},
                {1, GL_FLOAT, offsetof(Vertex, page)}};
    }
    // Except for the world's vertices, all kinds are read through the offsets of PictureVertex
    // here, so they have to begin with the same three fields.
    std::vector<Attribute> all = {{2, GL_FLOAT, offsetof(PictureVertex, point)},
                                  {2, GL_FLOAT, offsetof(PictureVertex, uv)},
                                  {4, GL_UNSIGNED_BYTE, offsetof(PictureVertex, color)}};
    const auto floats = [&](GLint parts, std::size_t offset) { all.push_back({parts, GL_FLOAT, offset}); };
    if (kind == VertexKind::Glyph) floats(2, offsetof(GlyphVertex, scale));
    if (kind == VertexKind::Wide)
        for (const std::size_t offset :
             {offsetof(WideVertex, uv1), offsetof(WideVertex, uv2), offsetof(WideVertex, uv3)})
            floats(4, offset);
    if (kind == VertexKind::Plate) {
        for (const std::size_t offset : {offsetof(PlateVertex, scale), offsetof(PlateVertex, halfWidth),
                                         offsetof(PlateVertex, rim), offsetof(PlateVertex, outline)})
            floats(4, offset);
        // Reads seven packed colours in a row, beginning at `top`, so these fields must stay
        // together and in order. With them a plate has 3 + 4 + 7 = 14 attributes, of the 16 that
        // OpenGL ES 3.0 guarantees.
        for (std::size_t i = 0; i < 7; i++)
            all.push_back({4, GL_UNSIGNED_BYTE, offsetof(PlateVertex, top) + i * sizeof(PackedColor)});
    }
    return all;
}

// Returns a shader that the caller must delete. On failure it is deleted here, and the driver's
// message, cut to the size of the buffer, goes into the exception.
GLuint Compile(GLenum stage, const std::string& source, const std::string& name) {
    const GLuint shader = glCreateShader(stage);
    const char* text = source.c_str();
    glShaderSource(shader, 1, &text, nullptr);
    glCompileShader(shader);
    GLint works = 0;
    glGetShaderiv(shader, GL_COMPILE_STATUS, &works);
    if (works) return shader;
    char trouble[1024] = "";
    glGetShaderInfoLog(shader, sizeof trouble, nullptr, trouble);
    glDeleteShader(shader);
    throw Error("shader " + name + ": " + trouble);
}

// GL expects the matrix column by column: the three axes end in 0, because directions don't move,
// and the origin ends in 1.
void SetMatrix(GLint place, const Matrix& m) {
    const float columns[] = {m.x.x, m.x.y, m.x.z, 0, m.y.x,      m.y.y,      m.y.z,      0,
                             m.z.x, m.z.y, m.z.z, 0, m.origin.x, m.origin.y, m.origin.z, 1};
    glUniformMatrix4fv(place, 1, GL_FALSE, columns);
}

Program Build(VertexKind kind, int pages, const std::string& name, const std::vector<std::string>& keywords) {
    Program program;
    program.id = glCreateProgram();
    const GLuint vertex = Compile(GL_VERTEX_SHADER, Shaders::Vertex(kind, name), name);
    const GLuint fragment = Compile(GL_FRAGMENT_SHADER, Shaders::Fragment(kind, pages, name, keywords), name);
    glAttachShader(program.id, vertex);
    glAttachShader(program.id, fragment);
    glLinkProgram(program.id);
    // Attached shaders are only marked here. GL deletes them together with the program.
    glDeleteShader(vertex);
    glDeleteShader(fragment);
    GLint works = 0;
    glGetProgramiv(program.id, GL_LINK_STATUS, &works);
    if (!works) throw Error("shader " + name + " can't be linked");
    program.space = glGetUniformLocation(program.id, "_Space");
    program.toPixels = glGetUniformLocation(program.id, "_WorldToPixels");
    // The program must be current before the loop, because glUniform1i() sets values of the
    // current one.
    glUseProgram(program.id);
    GLint count = 0;
    glGetProgramiv(program.id, GL_ACTIVE_UNIFORMS, &count);
    for (GLint i = 0; i < count; i++) {
        char uniform[128] = "";
        GLint size = 0;
        GLenum type = 0;
        glGetActiveUniform(program.id, static_cast<GLuint>(i), sizeof uniform, nullptr, &size, &type, uniform);
        const std::string_view known = uniform;
        const GLint place = glGetUniformLocation(program.id, uniform);
        // The last digit of a page's name is its texture unit: "_Page2" reads unit 2. This stays
        // set in the program, so Draw() only has to bind textures. "_MainTex" keeps GL's initial 0
        // and thus reads the first page.
        if (known.starts_with("_Page"))
            glUniform1i(place, known.back() - '0');
        else if (known != "_Space" && known != "_MainTex" && known != "_WorldToPixels")
            program.values.push_back({uniform, place, type});
    }
    return program;
}

// The program for that look. One that doesn't compile is reported once, and the usual one stands in.
Program& Find(const Device::Call& call) {
    const VertexKind kind = call.kind;
    const Material* material = call.material;
    // Glyphs and plates use the default shader even when the call has a material.
    const bool picture = kind != VertexKind::Glyph && kind != VertexKind::Plate, own = picture && material;
    static const std::vector<std::string> none;
    static const std::string usual, plain = "Plain";
    // A picture with a single page and no texture has a shader of its own, unless a material
    // brings one.
    const bool isPlain = picture && call.pages == 1 && !call.textures[0];
    const std::string& name = own ? material->Shader() : isPlain ? plain : usual;
    const std::vector<std::string>& keywords = own ? material->Keywords() : none;
    std::string& key = device->key;
    // The key holds whatever changes the shader's source: kind, pages, name and keywords. A
    // picture of one page without texture or material gives "01Plain", with a texture just "01".
    // The same keywords in another order make another key.
    key = {static_cast<char>('0' + static_cast<int>(kind)), static_cast<char>('0' + call.pages)};
    key += name;
    for (const std::string& keyword : keywords) (key += ' ') += keyword;
    // The reference stays valid while other programs are added, because a map doesn't move its
    // elements.
    const auto [found, fresh] = device->programs.try_emplace(key);
    if (!fresh) return found->second;
    try {
        found->second = Build(kind, call.pages, name, keywords);
    } catch (const Error& error) {
        // Without a shader of the material's own there is nothing to fall back on.
        if (!own) throw;
        LOG_ERROR(error.what());
        // The substitute is stored under the key of the failed shader, so that one isn't compiled
        // again for the next call.
        found->second = Build(kind, call.pages, {}, none);
    }
    return found->second;
}

// Makes the attributes read from that byte of the vertex buffer, which must be the bound one. The
// indices begin at vertex 0 for every piece, so the attributes move instead.
void Point(VertexKind kind, std::size_t start) {
    // Indexed by the value of the kind, so the order here must be that of VertexKind.
    static const std::vector<Attribute> kinds[] = {AttributesOf(VertexKind::Picture), AttributesOf(VertexKind::Glyph),
                                                   AttributesOf(VertexKind::Plate), AttributesOf(VertexKind::Wide),
                                                   AttributesOf(VertexKind::World)};
    const std::vector<Attribute>& all = kinds[static_cast<int>(kind)];
    const auto stride = static_cast<GLsizei>(Device::VertexSize(kind));
    GLuint location = 0;
    // Bytes are normalised, so a colour's 255 reaches the shader as 1.0. Floats pass unchanged.
    for (const Attribute& one : all)
        glVertexAttribPointer(location++, one.parts, one.type, one.type == GL_UNSIGNED_BYTE, stride,
                              reinterpret_cast<const void*>(start + one.offset));
    const auto count = static_cast<GLint>(all.size());
    // Going from pictures to plates switches on locations 3 to 13, and going back switches them
    // off from 13 down to 3. Only one of the two loops runs.
    for (; device->attributes < count; device->attributes++)
        glEnableVertexAttribArray(static_cast<GLuint>(device->attributes));
    for (; device->attributes > count; device->attributes--)
        glDisableVertexAttribArray(static_cast<GLuint>(device->attributes - 1));
}

}  // namespace

// Sets every value that the shader reads, so that none stays from the previous material.
void Device::Apply(std::span<const Uniform> uniforms, const Material& own) {
    // Units 0 to 3 belong to the pages of the call, so the material's first texture goes to unit 4
    // and its second to unit 5.
    GLint unit = MostPages - 1;
    for (const Uniform& uniform : uniforms) {
        // The material's own value wins. What it lacks comes from the global one, texture and
        // matrix included.
        const Material& material = own.Has(uniform.name) ? own : Material::Globals();
        const Vec4 v = material.Get(uniform.name);
        switch (uniform.type) {
            case GL_FLOAT:
                glUniform1f(uniform.place, v[0]);
                break;
            case GL_FLOAT_VEC2:
                glUniform2f(uniform.place, v[0], v[1]);
                break;
            case GL_FLOAT_VEC3:
                glUniform3f(uniform.place, v[0], v[1], v[2]);
                break;
            case GL_FLOAT_VEC4:
                glUniform4f(uniform.place, v[0], v[1], v[2], v[3]);
                break;
            case GL_FLOAT_MAT4:
                SetMatrix(uniform.place, material.GetMatrix(uniform.name));
                break;
            case GL_SAMPLER_2D: {
                const TexturePtr texture = material.GetTexture(uniform.name);
                // The unit has to be chosen before Handle(), which binds the texture to whichever
                // unit is active.
                glActiveTexture(GL_TEXTURE0 + static_cast<GLenum>(++unit));
                Handle(texture ? *texture : *device->white);
                glUniform1i(uniform.place, unit);
                break;
            }
            default:
                break;
        }
    }
}

// Closes an earlier opening first, so it may be called again for a new window.
void Device::Open() {
    Close();
    // Epoxy reports version 3.0 as 30. The test comes before anything is made, so a failure leaves
    // the device closed.
    if (epoxy_gl_version() < 30) throw Error("drawing needs OpenGL ES 3.0");
    device = new DeviceState();
    // Textures remember the number of the opening in which their handle was made, so each older
    // handle is now out of date.
    opened++;
    // Two triangles for each quad: quad 1 gives 4, 5, 6 and 4, 6, 7. The list is the same for all
    // draws, so it is uploaded once and its buffer stays bound.
    std::vector<std::uint16_t> indices;
    indices.reserve(quadsACall * 6);
    for (unsigned quad = 0; quad < quadsACall; quad++)
        for (const unsigned corner : {0u, 1u, 2u, 0u, 2u, 3u})
            indices.push_back(static_cast<std::uint16_t>(quad * 4 + corner));
    glGenBuffers(1, &device->vertices);
    glGenBuffers(1, &device->indices);
    glBindBuffer(GL_ARRAY_BUFFER, device->vertices);
    glBindBuffer(GL_ELEMENT_ARRAY_BUFFER, device->indices);
    glBufferData(GL_ELEMENT_ARRAY_BUFFER, static_cast<GLsizeiptr>(indices.size() * sizeof indices[0]), indices.data(),
                 GL_STATIC_DRAW);
    glEnable(GL_BLEND);
    // Colours arrive already multiplied by their alpha, so the source is added as it is: result =
    // source + target * (1 - alpha).
    glBlendFunc(GL_ONE, GL_ONE_MINUS_SRC_ALPHA);
    // Rows follow each other without gaps. With GL's usual alignment of 4, a row of 5 one-byte
    // pixels would be taken to fill 8 bytes.
    glPixelStorei(GL_UNPACK_ALIGNMENT, 1);
    glPixelStorei(GL_PACK_ALIGNMENT, 1);
    device->white = std::make_shared<Texture>(Texture::Kind::Color, 1, 1, "white");
    device->white->Write(0, 0, 1, 1, {255, 255, 255, 255});
}

void Device::Close() {
    if (!device) return;
    // Goes before DeleteReleased() and before the counter is raised: the destructors then still
    // queue their handles, which are deleted while the context exists.
    device->white = device->screen = device->sides = nullptr;
    DeleteReleased();
    // From here on, Release() ignores textures that outlive the window, because their handles
    // belong to an opening that has ended.
    opened++;
    for (const auto& [key, program] : device->programs) glDeleteProgram(program.id);
    glDeleteBuffers(1, &device->vertices);
    glDeleteBuffers(1, &device->indices);
    delete device;
    device = nullptr;
}

bool Device::IsOpen() {
    return device;
}

// Gives the GL name of the texture, makes it if this opening has none yet, and uploads the parts
// that wait. Leaves the texture bound to the active unit, which callers use as the way to bind it.
unsigned Device::Handle(const Texture& texture) {
    const GLenum format = texture.kind_ == Texture::Kind::Field ? GL_RED : GL_RGBA;
    if (texture.window_ != opened) {
        FinishPicture(texture);
        texture.window_ = opened;
        // A framebuffer from an earlier opening is as stale as the texture's handle.
        texture.framebuffer_ = 0;
        glGenTextures(1, &texture.handle_);
        glBindTexture(GL_TEXTURE_2D, texture.handle_);
        glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MIN_FILTER, texture.shrinks ? GL_LINEAR_MIPMAP_NEAREST : GL_LINEAR);
        glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MAG_FILTER, GL_LINEAR);
        const GLint wrap = texture.repeats ? GL_REPEAT : GL_CLAMP_TO_EDGE;
        glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_S, wrap);
        glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_T, wrap);
        // Allocates the smaller copies together with the texture: some drivers copy everything when these are added
        // later.
        const auto side = static_cast<unsigned>(std::max(texture.width_, texture.height_));
        // The number of bits of the longer side is the number of sizes down to 1: a side of 300
        // gives 9, namely 300, 150, 75, 37, 18, 9, 4, 2 and 1.
        glTexStorage2D(GL_TEXTURE_2D, texture.shrinks ? std::bit_width(side) : 1, format == GL_RED ? GL_R8 : GL_RGBA8,
                       texture.width_, texture.height_);
        // New storage has undefined contents. It is cleared unless the first waiting part
        // overwrites all of it anyway.
        const bool isWhole = !texture.waiting_.empty() && texture.waiting_[0].width == texture.width_ &&
                             texture.waiting_[0].height == texture.height_;
        if (!isWhole) {
            const auto pixels = static_cast<std::size_t>(texture.width_) * static_cast<std::size_t>(texture.height_);
            const std::vector<std::uint8_t> clear(pixels * (format == GL_RED ? 1 : 4));
            glTexSubImage2D(GL_TEXTURE_2D, 0, 0, 0, texture.width_, texture.height_, format, GL_UNSIGNED_BYTE,
                            clear.data());
        }
    }
    glBindTexture(GL_TEXTURE_2D, texture.handle_);
    // Uploaded in the order in which they were written, so that the later one wins where two
    // overlap.
    for (const Texture::Part& part : texture.waiting_)
        glTexSubImage2D(GL_TEXTURE_2D, 0, part.x, part.y, part.width, part.height, format, GL_UNSIGNED_BYTE,
                        part.pixels.data());
    // The smaller copies don't follow the full size by themselves and are made again after each
    // upload.
    if (texture.shrinks && !texture.waiting_.empty()) glGenerateMipmap(GL_TEXTURE_2D);
    texture.waiting_.clear();
    return texture.handle_;
}

// Binds the framebuffer that draws into the texture, for reading as well as for drawing. Handle()
// goes first, because it resets an outdated framebuffer to 0.
unsigned Device::Framebuffer(const Texture& texture) {
    const GLuint handle = Handle(texture);
    if (texture.framebuffer_) {
        glBindFramebuffer(GL_FRAMEBUFFER, texture.framebuffer_);
        return texture.framebuffer_;
    }
    glGenFramebuffers(1, &texture.framebuffer_);
    glBindFramebuffer(GL_FRAMEBUFFER, texture.framebuffer_);
    glFramebufferTexture2D(GL_FRAMEBUFFER, GL_COLOR_ATTACHMENT0, GL_TEXTURE_2D, handle, 0);
    return texture.framebuffer_;
}

// Called from the destructor, possibly on another thread, so it only queues. A handle from an
// earlier opening is dropped, because its number may by now belong to another texture.
void Device::Release(const Texture& texture) {
    if (!texture.handle_ || texture.window_ != opened) return;
    const std::lock_guard lock(released.mutex);
    released.textures.push_back(texture.handle_);
    if (texture.framebuffer_) released.framebuffers.push_back(texture.framebuffer_);
}

// Passing no data gives the buffer new storage, so the driver needn't wait for draws that still
// read the old one. Earlier vertices are lost. The buffer stays bound, which Upload() and Point()
// rely on.
void Device::MakeRoom(std::size_t size) {
    if (!device) return;
    glBindBuffer(GL_ARRAY_BUFFER, device->vertices);
    glBufferData(GL_ARRAY_BUFFER, static_cast<GLsizeiptr>(size), nullptr, GL_STREAM_DRAW);
}

// The bytes must fit into the room that was reserved last.
void Device::Upload(std::size_t start, std::span<const std::byte> vertices) {
    if (!device || vertices.empty()) return;
    glBufferSubData(GL_ARRAY_BUFFER, static_cast<GLintptr>(start), static_cast<GLsizeiptr>(vertices.size()),
                    vertices.data());
}

void Device::Draw(const Texture& target, Vec2 space, std::span<const Call> calls) {
    for (const Call& call : calls) {
        if (call.clip.width <= 0 || call.clip.height <= 0) continue;
        // Rounds up, as Draw() does when it splits: 20000 quads count as 2 calls.
        countedSoFar.calls += (call.quads + quadsACall - 1) / quadsACall;
        countedSoFar.quads += call.quads;
    }
    if (calls.empty() || !device) return;
    DeleteReleased();
    Framebuffer(target);
    // Lets whoever shows this picture see that its contents have changed.
    target.version_++;
    glViewport(0, 0, target.Width(), target.Height());
    glEnable(GL_SCISSOR_TEST);
    // How many units of the space make one pixel of the target: a space 1920 wide on a target 480
    // wide gives 4. The clip is divided by it, because the scissor counts the target's pixels.
    const int shrinks = std::max(static_cast<int>(space.x) / target.Width(), 1);
    for (const Call& call : calls) {
        if (call.clip.width <= 0 || call.clip.height <= 0) continue;
        Program& program = Find(call);
        glUseProgram(program.id);
        // Factors and offsets that take the space to GL's range from -1 to 1: in a space 800 wide,
        // x = 200 becomes 200 * 2 / 800 - 1 = -0.5.
        glUniform4f(program.space, 2 / space.x, 2 / space.y, -1, -1);
        if (call.material) Apply(program.values, *call.material);
        if (call.toPixels) SetMatrix(program.toPixels, *call.toPixels);
        // Counting down leaves unit 0 active, so the next Framebuffer() disturbs only a binding
        // that each call sets anew.
        for (auto page = static_cast<unsigned>(call.pages); page-- > 0;) {
            glActiveTexture(GL_TEXTURE0 + page);
            Handle(call.textures[page] ? *call.textures[page] : *device->white);
        }
        const PixelRect clip = Shrunk(call.clip, shrinks);
        glScissor(clip.x, clip.y, clip.width, clip.height);
        // 40000 quads are drawn as 16384, 16384 and 7232. The attributes move on by four vertices
        // for each quad done.
        for (int done = 0; done < call.quads; done += quadsACall) {
            const int count = std::min(call.quads - done, quadsACall);
            Point(call.kind, call.start + static_cast<std::size_t>(done) * 4 * VertexSize(call.kind));
            glDrawElements(GL_TRIANGLES, count * 6, GL_UNSIGNED_SHORT, nullptr);
        }
    }
    glDisable(GL_SCISSOR_TEST);
}

void Device::Clear(const Texture& target, const PixelRect& area, Color color) {
    if (!device) return;
    Framebuffer(target);
    target.version_++;
    glEnable(GL_SCISSOR_TEST);
    glScissor(area.x, area.y, area.width, area.height);
    // Multiplied by alpha like everything that is blended onto it later.
    glClearColor(color.r * color.a, color.g * color.a, color.b * color.a, color.a);
    glClear(GL_COLOR_BUFFER_BIT);
    glDisable(GL_SCISSOR_TEST);
}

// Uses the shared vertex buffer, so it must not come between another caller's Upload() and Draw().
void Device::Copy(const Texture& source, const Texture& target, const Material* material) {
    const Vec2 size = target.Size();
    const PackedColor white = Pack(Color());
    const PictureVertex corners[] = {
        {{0, 0}, {0, 0}, white}, {{0, size.y}, {0, 1}, white}, {size, {1, 1}, white}, {{size.x, 0}, {1, 0}, white}};
    const Call call{
        .textures = {&source}, .material = material, .clip = {0, 0, target.Width(), target.Height()}, .quads = 1};
    // Without blending, the source's alpha replaces the target's instead of letting the old
    // contents through.
    glDisable(GL_BLEND);
    MakeRoom(sizeof corners);
    Upload(0, std::as_bytes(std::span(corners)));
    Draw(target, size, std::span(&call, 1));
    glEnable(GL_BLEND);
}

// Takes four bytes for each pixel, so `pixels` needs room for width * height * 4.
void Device::Read(const Texture& texture, const PixelRect& area, std::uint8_t* pixels) {
    Framebuffer(texture);
    glReadPixels(area.x, area.y, area.width, area.height, GL_RGBA, GL_UNSIGNED_BYTE, pixels);
}

void Device::Flush() {
    glFlush();
}

// The device must be open. When the screen's size changes, a new picture replaces the old one,
// which lives on only where somebody still holds it.
const TexturePtr& Device::ScreenPicture() {
    TexturePtr& screen = device->screen;
    const int width = Screen::Width(), height = Screen::Height();
    if (!screen || screen->Width() != width || screen->Height() != height)
        screen = std::make_shared<Texture>(Texture::Kind::Target, width, height, "screen");
    return screen;
}

void Device::SetSides(TexturePtr picture) {
    device->sides = std::move(picture);
}

// Puts the screen in the middle and fills what is left at both sides. A screen 1080 wide in a
// window of 2400 has margins of 660, so one copy at each side, from -420 and from 1740, is enough.
// GL cuts off what lies outside.
void Device::Compose(unsigned framebuffer, int width) {
    const int column = Screen::Width(), height = Screen::Height(), margin = (width - column) / 2;
    const auto put = [&](const Texture& picture, int left, int right) {
        // Framebuffer() binds its result for drawing too, so the real target has to be bound after
        // it.
        glBindFramebuffer(GL_READ_FRAMEBUFFER, Framebuffer(picture));
        glBindFramebuffer(GL_DRAW_FRAMEBUFFER, framebuffer);
        glBlitFramebuffer(0, 0, picture.Width(), picture.Height(), left, 0, right, height, GL_COLOR_BUFFER_BIT,
                          GL_NEAREST);
    };
    // Nothing else would cover the margins without a picture for them.
    if (width > column && !device->sides) {
        glBindFramebuffer(GL_DRAW_FRAMEBUFFER, framebuffer);
        glClearColor(0, 0, 0, 1);
        glClear(GL_COLOR_BUFFER_BIT);
    }
    // Every other copy is mirrored, so that neighbouring edges match.
    for (int copy = 1; device->sides && (2 * copy - 1) * column < width; copy++)
        for (const int left : {margin - copy * column, margin + copy * column})
            copy % 2 ? put(*device->sides, left + column, left) : put(*device->sides, left, left + column);
    put(*ScreenPicture(), margin, margin + column);
}

// Framebuffer 0 is the window itself.
void Device::CopyToWindow(int width) {
    Compose(0, width);
}

// At the screen's own width this is the live picture and no copy, so later drawing shows in it.
TexturePtr Device::WindowPicture(int width) {
    if (width == Screen::Width()) return ScreenPicture();
    auto picture = std::make_shared<Texture>(Texture::Kind::Target, width, Screen::Height(), "window");
    Compose(Framebuffer(*picture), width);
    return picture;
}

Device::Counts Device::Total() {
    return countedSoFar;
}

Texture::~Texture() {
    LoadedObjects<Texture>::Remove(*this);
    Device::Release(*this);
}

}  // namespace Corvane

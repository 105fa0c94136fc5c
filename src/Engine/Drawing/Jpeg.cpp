/*
 * Compresses a picture in memory with libjpeg, row by row. The Encoder owns the library's state
 * and the output buffer, and its destructor releases both, also when ThrowTrouble() leaves
 * EncodeJpeg() with an exception.
 */
#include "Engine/Drawing/Jpeg.h"

#include <cstdio>
#include <cstdlib>
#include <memory>

#include <jpeglib.h>  // needs cstdio first

#include "base/Error.h"

namespace Corvane {
namespace {

// Replaces the library's handler, which ends the program.
[[noreturn]] void ThrowTrouble(j_common_ptr codec) {
    char text[JMSG_LENGTH_MAX] = "";
    codec->err->format_message(codec, text);
    throw Error(std::string("JPEG: ") + text);
}

struct Encoder : jpeg_compress_struct {
    Encoder() : jpeg_compress_struct() {
        // The error handler has to be in place before jpeg_create_compress(), which may already
        // report trouble. The library keeps the addresses of `file` and `size`, so an Encoder must
        // stay where it was made.
        err = jpeg_std_error(&errors);
        errors.error_exit = ThrowTrouble;
        jpeg_create_compress(this);
        jpeg_mem_dest(this, &file, &size);
    }
    ~Encoder() {
        jpeg_destroy_compress(this);
        std::free(file);
    }
    jpeg_error_mgr errors{};
    unsigned char* file = nullptr;
    unsigned long size = 0;
};

}  // namespace

std::string EncodeJpeg(const Picture& picture, int quality) {
    Encoder encoder;
    encoder.image_width = static_cast<JDIMENSION>(picture.width);
    encoder.image_height = static_cast<JDIMENSION>(picture.height);
    encoder.input_components = 4;
    // Four bytes a pixel, of which the fourth is ignored.
    encoder.in_color_space = JCS_EXT_RGBX;
    jpeg_set_defaults(&encoder);
    jpeg_set_quality(&encoder, quality, TRUE);
    jpeg_start_compress(&encoder, TRUE);
    const std::size_t rowBytes = static_cast<std::size_t>(picture.width) * 4;
    while (encoder.next_scanline < encoder.image_height) {
        auto* row = const_cast<JSAMPLE*>(&picture.pixels[encoder.next_scanline * rowBytes]);  // only read
        jpeg_write_scanlines(&encoder, &row, 1);
    }
    // Writes out what is still buffered; `file` and `size` are complete only after this.
    jpeg_finish_compress(&encoder);
    return {reinterpret_cast<char*>(encoder.file), encoder.size};
}

}  // namespace Corvane

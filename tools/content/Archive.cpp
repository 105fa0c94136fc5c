/*
 * Packs named contents into a zip archive in memory and returns its bytes. Equal input gives equal
 * entry order and times, since the map is sorted by name and the date is fixed. A failed check
 * throws an Error.
 */
#include "content/Archive.h"

#include <zip.h>

#include <memory>

#include "base/Error.h"

namespace Corvane {

std::string MakeArchive(const std::map<std::string, std::string>& files) {
    const auto check = [](bool fine) {
        if (!fine) throw Error("a bundle can't be packed");
    };
    const std::unique_ptr<zip_source_t, decltype(&zip_source_free)> memory(
        zip_source_buffer_create(nullptr, 0, 0, nullptr), zip_source_free);
    check(memory != nullptr);
    // The archive takes over one reference and zip_close releases it; this extra one keeps the
    // buffer alive for reading afterwards.
    zip_source_keep(memory.get());
    zip_t* archive = zip_open_from_source(memory.get(), ZIP_TRUNCATE, nullptr);
    check(archive);
    for (const auto& [name, contents] : files) {
        // The contents aren't copied, so the map must stay unchanged until zip_close has read
        // them. A null source makes zip_file_add return -1.
        zip_source_t* source = zip_source_buffer(archive, contents.data(), contents.size(), 0);
        const zip_int64_t added = zip_file_add(archive, name.c_str(), source, ZIP_FL_ENC_UTF_8);
        check(added >= 0);
        const auto index = static_cast<zip_uint64_t>(added);
        constexpr zip_uint16_t firstDay = 0x21;  // fixed: the packing time must not change the digest
        zip_file_set_dostime(archive, index, 0, firstDay, 0);
        if (name.ends_with(".png") || name.ends_with(".ogg"))
            zip_set_file_compression(archive, index, ZIP_CM_STORE, 0);  // these formats are already compressed
    }
    // Compression and writing happen here; before this the memory source holds no archive.
    check(zip_close(archive) == 0);

    zip_stat_t facts;
    check(zip_source_stat(memory.get(), &facts) == 0 && zip_source_open(memory.get()) == 0);
    std::string packed(facts.size, '\0');
    const zip_int64_t read = zip_source_read(memory.get(), packed.data(), packed.size());
    zip_source_close(memory.get());
    check(read == static_cast<zip_int64_t>(packed.size()));
    return packed;
}

}  // namespace Corvane

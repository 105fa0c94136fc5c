/*
 * Unpacks one file from a zip archive held in memory. It walks the entries from the last to the
 * first and stops at the first name that fits; damage to that entry throws rather than trying
 * another.
 */
#include "Engine/Bundles/ZipEntry.h"

#include <zip.h>

#include <memory>

#include "base/Error.h"

namespace Corvane {

std::string ZipEntryEndingWith(std::string_view archive, std::string_view ending) {
    constexpr zip_uint64_t largestEntry = 256 << 20;  // the declared size can't be trusted
    // The 0 leaves the buffer with the caller, so `archive` must stay valid until this function
    // returns.
    zip_source_t* source = zip_source_buffer_create(archive.data(), archive.size(), 0, nullptr);
    const std::unique_ptr<zip_t, void (*)(zip_t*)> opened(zip_open_from_source(source, ZIP_RDONLY, nullptr),
                                                          zip_discard);
    if (!opened) {
        // The archive takes over the source only when opening succeeds.
        zip_source_free(source);
        throw Error("the file isn't a zip archive");
    }
    for (auto i = static_cast<zip_uint64_t>(zip_get_num_entries(opened.get(), 0)); i-- > 0;) {
        zip_stat_t entry;
        if (zip_stat_index(opened.get(), i, 0, &entry) != 0 || !std::string_view(entry.name).ends_with(ending))
            continue;
        const std::unique_ptr<zip_file_t, int (*)(zip_file_t*)> file(zip_fopen_index(opened.get(), i, 0), zip_fclose);
        // The limit of 256 MiB applies before the string below allocates the declared size.
        if (!file || entry.size > largestEntry) throw Error(std::string(entry.name) + " can't be unpacked");
        std::string contents(entry.size, '\0');
        char beyond = 0;  // reading past the end makes libzip verify the checksum
        if (zip_fread(file.get(), contents.data(), entry.size) != std::ssize(contents) ||
            zip_fread(file.get(), &beyond, 1) != 0)
            throw Error(std::string(entry.name) + " is damaged");
        return contents;
    }
    throw Error("the archive has no file that ends with " + std::string(ending));
}

}  // namespace Corvane

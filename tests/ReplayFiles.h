#pragma once

#include <zlib.h>

#include <random>
#include <string>

#include "base/Files.h"

// Reads, writes and damages replay files for tests.
namespace ReplayFiles {

inline std::string Unpacked(const std::string& path) {
    std::string records;
    gzFile file = gzopen(path.c_str(), "rb");
    char part[1 << 14];
    for (int size; (size = gzread(file, part, sizeof part)) > 0;) records.append(part, static_cast<std::size_t>(size));
    gzclose(file);
    return records;
}

inline void Write(const std::string& path, const std::string& records) {
    gzFile file = gzopen(path.c_str(), "wb1");
    gzfwrite(records.data(), 1, records.size(), file);
    gzclose(file);
}

// Changes one letter of a name or another word.
inline void SpoilName(std::string& records, std::mt19937& random) {
    const auto isLetter = [&](std::size_t place) { return records[place] >= 'a' && records[place] <= 'z'; };
    std::size_t place = 0;
    do place = 1 + random() % (records.size() - 2);
    while (!isLetter(place - 1) || !isLetter(place) || !isLetter(place + 1));
    records[place] = records[place] == 'x' ? 'y' : 'x';
}

// Writes a damaged file: cut off, changed, or enlarged. Most damage is done before packing, because unpacking detects
// almost every change of packed bytes.
inline void WriteSpoilt(const std::string& path, std::string records, unsigned seed) {
    std::mt19937 random(seed);
    const auto spoil = [&random](std::string& bytes) {
        const std::size_t near = random() % 2
                                     ? bytes.size()
                                     : std::min<std::size_t>(bytes.size(), 3000);  // the players are at the beginning
        const auto place = [&] { return random() % near; };
        const std::string claims[] = {"\xdd\xff\xff\xff\xff", "\xdb\x7f\xff\xff\xff", "\xca\x7f\x7f\xff\xff",
                                      std::string(5000, '\x91')};
        const auto kind = random() % 6;
        if (kind == 0) bytes.resize(place());
        if (kind == 1) bytes.insert(place(), claims[random() % std::size(claims)]);
        if (kind == 2) bytes.insert(place(), bytes.substr(place(), 2000));
        if (kind == 3) bytes[place()] = static_cast<char>(random());
        for (int i = 0; kind > 3 && i < 20; i++) bytes[place()] ^= static_cast<char>(1 << random() % 3);
    };
    if (seed % 5 == 1)
        SpoilName(records, random);
    else if (seed % 5)
        spoil(records);
    Write(path, records);
    if (seed % 5) return;
    std::string packed = *Corvane::ReadFile(path);
    spoil(packed);
    Corvane::WriteFile(path, packed);
}

}  // namespace ReplayFiles

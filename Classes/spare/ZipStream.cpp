/*
 * Reads zip archives from memory and writes their entries to disk. entriesOf() finds the directory
 * at the archive's end and lists the entries; Entry::read() then decrypts, unpacks and checks one
 * of them. saveAllFile() puts the results below the writable folder, while unzipFiles() takes an
 * archive from a path, with a password if need be.
 */
#include "spare/ZipStream.h"

#include "spare/LocalFileManger.h"
#include "config/StrSplit.h"
#include "engine/files.h"
#include "engine/words.h"

#include <algorithm>
#include <filesystem>
#include <fstream>
#include <optional>
#include <vector>
#include <zlib.h>

namespace {

// The fixed parts of a directory entry, a local header and the end record; names and extra fields
// of varying length follow them.
constexpr size_t headerSize = 46, localSize = 30, endSize = 22;

// Little-endian, and 0 beyond the end.
uint32_t numberAt(std::string_view bytes, size_t place, int length) {
    uint32_t number = 0;
    // Goes from the last byte to the first, so the bytes 34 12 give 0x1234.
    for (int i = length - 1; i >= 0; --i)
        number = number << 8 | (place + size_t(i) < bytes.size() ? uint8_t(bytes[place + size_t(i)]) : 0u);
    return number;
}

std::optional<std::string> unpack(std::string_view packed, size_t size) {
    std::string bytes;
    z_stream stream{};
    // Negative window bits mean raw deflate data, as zip entries carry no zlib header.
    if (inflateInit2(&stream, -MAX_WBITS) != Z_OK) return {};
    stream.next_in = reinterpret_cast<Bytef*>(const_cast<char*>(packed.data()));
    stream.avail_in = uInt(packed.size());
    char chunk[4096];
    int result = Z_OK;
    // May run over by one chunk at most: for a size of 10000 it stops at 12288 bytes, and the test
    // below then refuses the result.
    while (result == Z_OK && bytes.size() <= size) {  // no more than was promised
        stream.next_out = reinterpret_cast<Bytef*>(chunk);
        stream.avail_out = sizeof chunk;
        result = inflate(&stream, Z_NO_FLUSH);
        bytes.append(chunk, sizeof chunk - stream.avail_out);
    }
    inflateEnd(&stream);
    if (result != Z_STREAM_END || bytes.size() != size) return {};
    return bytes;
}

// The traditional cipher: three keys that go on with each byte. Before the contents stand twelve bytes that only stir them.
class Cipher {
public:
    explicit Cipher(const std::string& password) {
        for (const char letter : password) stir(uint8_t(letter));
    }
    std::string open(std::string_view locked) {
        std::string bytes(locked);
        for (char& byte : bytes) {
            const uint32_t pad = (m_keys[2] | 2) & 0xffff;
            byte = char(uint8_t(byte) ^ uint8_t(pad * (pad ^ 1) >> 8));
            // The keys go on with the decrypted byte, so bytes must be opened in order from the
            // very first.
            stir(uint8_t(byte));
        }
        // The min() keeps substr() from throwing when there are fewer than twelve bytes.
        return bytes.substr(std::min(bytes.size(), headSize));
    }

private:
    static constexpr size_t headSize = 12;
    static uint32_t check(uint32_t key, uint32_t byte) { return uint32_t(get_crc_table()[(key ^ byte) & 255]) ^ key >> 8; }
    void stir(uint8_t byte) {
        // The order matters: each key is built from the new value of the one before it.
        m_keys[0] = check(m_keys[0], byte);
        m_keys[1] = (m_keys[1] + (m_keys[0] & 255)) * 134775813 + 1;
        m_keys[2] = check(m_keys[2], m_keys[1] >> 24);
    }
    uint32_t m_keys[3] = {0x12345678, 0x23456789, 0x34567890};
};

struct Entry {
    std::string name;
    uint32_t flags, method, check, packedSize, size, place;

    std::optional<std::string> read(std::string_view archive, const std::string& password = {}) const {
        enum { Stored = 0, Deflated = 8, Locked = 1 };
        // The lengths are read from the local header, since its extra field may differ from the
        // one in the directory.
        const size_t from = place + localSize + numberAt(archive, place + 26, 2) + numberAt(archive, place + 28, 2);
        const bool isLocked = flags & Locked;
        // from is compared first, so the subtraction cannot wrap.
        if ((isLocked && password.empty()) || from > archive.size() || archive.size() - from < packedSize) return {};
        // Needs a name of its own, because packed is only a view into it.
        const std::string opened = isLocked ? Cipher(password).open(archive.substr(from, packedSize)) : "";
        const std::string_view packed = isLocked ? opened : archive.substr(from, packedSize);
        std::optional<std::string> bytes;
        if (method == Stored) bytes = std::string(packed);
        if (method == Deflated) bytes = unpack(packed, size);
        // Other methods leave bytes empty and end here, as does a checksum that does not match,
        // for instance after a wrong password.
        if (!bytes || crc32(0, reinterpret_cast<const Bytef*>(bytes->data()), uInt(bytes->size())) != check) return {};
        return bytes;
    }
};

bool isSafe(const std::string& name) {
    const auto pieces = StrSplit::split(name, "/\\");
    // Names are joined to a folder's path, so they may not begin at the root or climb out. Whole
    // pieces are compared: "a/../b" is refused, "a..b" passes.
    return !name.empty() && name.size() < 260 && name[0] != '/' && name[0] != '\\' && std::ranges::find(pieces, "..") == pieces.end();
}

// Nothing: these bytes are no archive.
std::optional<std::vector<Entry>> entriesOf(std::string_view archive) {
    // Searched from the back, because the end record comes last.
    const size_t end = archive.rfind("PK\5\6");
    if (end == archive.npos || archive.size() - end < endSize) return {};
    std::vector<Entry> entries;
    size_t place = numberAt(archive, end + 16, 4);
    for (uint32_t left = numberAt(archive, end + 10, 2); left > 0 && numberAt(archive, place, 4) == 0x02014b50; --left) {
        const size_t length = numberAt(archive, place + 28, 2);
        const auto field = [&](size_t at, int size) { return numberAt(archive, place + at, size); };
        // The mark was found at place, so place lies within the archive and the subtraction cannot
        // wrap. A cut-off entry ends the list, and those before it stay.
        if (archive.size() - place < headerSize + length) break;
        const Entry entry{std::string(archive.substr(place + headerSize, length)), field(8, 2), field(10, 2), field(16, 4),
                          field(20, 4), field(24, 4), field(42, 4)};
        if (isSafe(entry.name)) entries.push_back(entry);
        // Moves on even when the name was refused, past the name, the extra field and the comment.
        place += headerSize + length + field(30, 2) + field(32, 2);
    }
    return entries;
}

// Needs a name that is not empty, which isSafe() has made sure of.
bool isFolder(const std::string& name) { return name.back() == '/' || name.back() == '\\'; }

}  // namespace

ZipStream::Result ZipStream::saveAllFile(const std::string& directory, std::string_view archive) {
    if (archive.empty()) return Failed;
    if (directory.empty()) return NoDirectory;
    const auto entries = entriesOf(archive);
    if (!entries) return NoArchive;
    for (const Entry& entry : *entries) {
        const auto bytes = entry.read(archive);
        // Entries that cannot be read are passed over, among them locked ones, as no password is
        // given here.
        if (!bytes || isFolder(entry.name)) continue;
        const std::string path = directory + "/" + entry.name;
        LocalFileManger& files = *LocalFileManger::sharedLocalFileManger();
        if (!files.mkDirWithFilePath(path)) return Failed;
        // Appends: a file that is already there keeps its bytes and gets these behind them.
        std::ofstream file(engine::Files::writableFolder() + path, std::ios::binary | std::ios::app);
        // Flushed within the test, so that a failed write shows here. Files written before it
        // stay.
        if (!(file << *bytes).flush()) return Failed;
    }
    return EndOfList;
}

ZipStream::Result ZipStream::unzipFiles(const std::string& path, const std::string& prefix, const std::string& password) {
    std::ifstream file(path, std::ios::binary);
    const std::string archive{std::istreambuf_iterator<char>(file), {}};
    const auto entries = entriesOf(archive);
    // A file that cannot be opened reads as empty, so it ends here just like one that is no
    // archive.
    if (!entries) return NoFile;
    engine::log("%d  entries in the zip file", entries->size());
    for (const Entry& entry : *entries) {
        // Joined without a separator, so the prefix must bring its own slash.
        const std::string target = prefix + entry.name;
        engine::log("ZipStream::unzipFiles filename = %s", entry.name);
        std::error_code ignored;
        // Makes one level only, so outer folders must come before inner ones in the archive. A
        // failure is passed over, and the loop goes on.
        if (isFolder(entry.name)) std::filesystem::create_directory(target, ignored);
        else if (const auto bytes = entry.read(archive, password)) std::ofstream(target, std::ios::binary) << *bytes;
    }
    return EndOfList;
}

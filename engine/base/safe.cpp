/*
 * Locks short texts with a key that is kept in a file of this device, and opens them again. lock()
 * puts a random nonce before the sealed bytes, and unlock() takes it from there. Both fetch the
 * key from its file at each call and answer with an empty text when anything fails.
 */
#include "engine/files.h"
#include "engine/words.h"

#include <fcntl.h>
#include <filesystem>
#include <sodium.h>
#include <unistd.h>

namespace engine {

namespace {

using Bytes = unsigned char*;

// Made on first use. It lies beside the settings, not in them: whoever copies those cannot read what is locked, and
// emptying them leaves it alone.
std::string key() {
    const std::string file = Files::writableFolder() + "device.key";
    std::string bytes(crypto_secretbox_KEYBYTES, '\0');
    const auto whole = [&](ssize_t count) { return count == ssize_t(bytes.size()); };

    const int stored = ::open(file.c_str(), O_RDONLY | O_CLOEXEC);
    // A file that is too short counts as none, and a new key replaces it; what the old key locked
    // then stays closed.
    const bool found = stored >= 0 && whole(::read(stored, bytes.data(), bytes.size()));
    if (stored >= 0) ::close(stored);
    if (found) return bytes;

    std::error_code wrong;
    std::filesystem::create_directories(Files::writableFolder(), wrong);
    crypto_secretbox_keygen(Bytes(bytes.data()));
    const std::string fresh = file + ".new";  // takes its place once it is whole
    ::unlink(fresh.c_str());
    // O_EXCL refuses a name that exists, hence the unlink before it. Only the owner may read the
    // file.
    const int made = ::open(fresh.c_str(), O_WRONLY | O_CREAT | O_EXCL | O_CLOEXEC, 0600);
    // The bytes must be on the disk before the rename, or a crash could leave the final name on an
    // empty file.
    const bool written = made >= 0 && whole(::write(made, bytes.data(), bytes.size())) && ::fsync(made) == 0;
    if (made >= 0) ::close(made);
    if (written && ::rename(fresh.c_str(), file.c_str()) == 0) return bytes;
    log("[ Safe ] the key of this device cannot be stored");
    // A key that can't be stored isn't used: after the next start nothing could open what it
    // locked.
    return "";
}

}  // namespace

std::string Safe::lock(const std::string& text) {
    if (sodium_init() < 0) return "";
    const std::string secret = key();
    if (secret.empty()) return "";
    // 24 bytes of nonce and 16 of seal come on top: a text of 10 becomes 50.
    std::string locked(crypto_secretbox_NONCEBYTES + crypto_secretbox_MACBYTES + text.size(), '\0');
    const auto nonce = Bytes(locked.data());
    // A nonce must not serve twice under one key; 24 random bytes make that practically
    // impossible.
    randombytes_buf(nonce, crypto_secretbox_NONCEBYTES);
    crypto_secretbox_easy(nonce + crypto_secretbox_NONCEBYTES, reinterpret_cast<const unsigned char*>(text.data()),
                          text.size(), nonce, Bytes(secret.data()));
    return locked;
}

std::string Safe::unlock(const std::string& locked) {
    constexpr size_t extra = crypto_secretbox_NONCEBYTES + crypto_secretbox_MACBYTES;
    // Anything shorter would make the subtraction below wrap around to a huge size.
    if (locked.size() < extra || sodium_init() < 0) return "";
    const std::string secret = key();
    if (secret.empty()) return "";
    const auto* nonce = reinterpret_cast<const unsigned char*>(locked.data());
    std::string text(locked.size() - extra, '\0');
    const int wrong = crypto_secretbox_open_easy(Bytes(text.data()), nonce + crypto_secretbox_NONCEBYTES,
                                                 locked.size() - crypto_secretbox_NONCEBYTES, nonce,
                                                 reinterpret_cast<const unsigned char*>(secret.data()));
    // The seal is checked as well, so a changed byte or another key ends here.
    return wrong ? "" : text;
}

}  // namespace engine

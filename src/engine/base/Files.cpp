/*
 * Turns POSIX calls into whole-file reads and crash-proof replacement. New text goes into a
 * neighbour file with ".new" added, is synced, then renamed over the target, and last the folder
 * is synced so that the rename itself lasts. A failed write or rename removes the neighbour and
 * leaves the target as it was.
 */
#include "engine/base/Files.h"

#include <fcntl.h>
#include <unistd.h>

namespace engine {

namespace {

std::error_code lastError() { return {errno, std::generic_category()}; }

// A file that is closed on every way out.
struct OpenFile {
    int handle;
    ~OpenFile() {
        if (handle >= 0) ::close(handle);
    }
};

std::error_code write(const std::filesystem::path& path, std::string_view text) {
    GrowingFile file;
    std::error_code error = file.open(path, true);
    if (!error) error = file.append({reinterpret_cast<const uint8_t*>(text.data()), text.size()});
    return error ? error : file.sync();
}

// Which files a folder has is only certain once the folder itself is on the disk. Some disks can't be asked for that.
std::error_code sync(const std::filesystem::path& folder) {
    // An empty path is the parent of a bare file name, so it stands for the current folder.
    OpenFile file{::open(folder.empty() ? "." : folder.c_str(), O_RDONLY | O_DIRECTORY | O_CLOEXEC)};
    // EINVAL is how a file system says it can't sync a folder; that counts as done.
    bool isDone = file.handle >= 0 && (::fsync(file.handle) == 0 || errno == EINVAL);
    return isDone ? std::error_code() : lastError();
}

void makeFolder(const std::filesystem::path& folder) {
    std::error_code ignored;
    // Ends the recursion: at the first folder that exists, or at the empty parent of a relative
    // path.
    if (folder.empty() || std::filesystem::exists(folder, ignored)) return;
    makeFolder(folder.parent_path());
    // Each new folder is an entry in its parent, so the parent is synced too. Failures are dropped
    // here; opening the file then reports them.
    if (std::filesystem::create_directory(folder, ignored)) sync(folder.parent_path());
}

std::error_code giveUp(const std::filesystem::path& file, std::error_code error) {
    std::error_code ignored;
    std::filesystem::remove(file, ignored);
    return error;
}

}

std::optional<std::string> Files::read(const std::filesystem::path& path, std::error_code* error) {
    OpenFile file{::open(path.c_str(), O_RDONLY | O_CLOEXEC)};
    std::string text;
    char buffer[1 << 16];
    for (;;) {
        // A failed open takes the same way out as a failed read, with errno still set by it.
        ssize_t count = file.handle < 0 ? -1 : ::read(file.handle, buffer, sizeof buffer);
        if (count == 0) break;
        if (count > 0) {
            text.append(buffer, count);
        } else if (errno != EINTR) {
            if (error) *error = lastError();
            return {};
        }
    }
    if (error) error->clear();
    return text;
}

std::error_code Files::replace(const std::filesystem::path& path, std::string_view text) {
    std::filesystem::path beside = path;
    beside += ".new";
    std::error_code error = write(beside, text);
    return error ? giveUp(beside, error) : move(beside, path);
}

std::error_code Files::move(const std::filesystem::path& from, const std::filesystem::path& to) {
    std::error_code error;
    std::filesystem::rename(from, to, error);
    // When the rename fails, `from` is deleted, so a caller can't try again with the same file.
    return error ? giveUp(from, error) : sync(to.parent_path());
}

std::error_code GrowingFile::open(const std::filesystem::path& path, bool startsAnew) {
    close();
    makeFolder(path.parent_path());
    int flags = O_WRONLY | O_CREAT | O_CLOEXEC | (startsAnew ? O_TRUNC : O_APPEND);
    handle_ = ::open(path.c_str(), flags, 0644);
    return handle_ < 0 ? lastError() : std::error_code();
}

std::error_code GrowingFile::append(std::span<const uint8_t> bytes) {
    while (!bytes.empty()) {
        ssize_t count = ::write(handle_, bytes.data(), bytes.size());
        if (count < 0 && errno == EINTR) continue;
        if (count < 0) return lastError();
        // A write may take fewer bytes than asked: of 10 bytes it may take 4, and the next round
        // offers the other 6.
        bytes = bytes.subspan(size_t(count));
    }
    return {};
}

std::error_code GrowingFile::sync() { return ::fsync(handle_) == 0 ? std::error_code() : lastError(); }

void GrowingFile::close() {
    if (handle_ >= 0) ::close(std::exchange(handle_, -1));
}

}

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
    OpenFile file{::open(path.c_str(), O_WRONLY | O_CREAT | O_TRUNC | O_CLOEXEC, 0644)};
    if (file.handle < 0) return lastError();
    while (!text.empty()) {
        ssize_t count = ::write(file.handle, text.data(), text.size());
        if (count < 0 && errno == EINTR) continue;
        if (count < 0) return lastError();
        text.remove_prefix(count);
    }
    return ::fsync(file.handle) == 0 ? std::error_code() : lastError();
}

// Which files a folder has is only certain once the folder itself is on the disk. Some disks can't be asked for that.
std::error_code sync(const std::filesystem::path& folder) {
    OpenFile file{::open(folder.empty() ? "." : folder.c_str(), O_RDONLY | O_DIRECTORY | O_CLOEXEC)};
    bool isDone = file.handle >= 0 && (::fsync(file.handle) == 0 || errno == EINVAL);
    return isDone ? std::error_code() : lastError();
}

void makeFolder(const std::filesystem::path& folder) {
    std::error_code ignored;
    if (folder.empty() || std::filesystem::exists(folder, ignored)) return;
    makeFolder(folder.parent_path());
    if (std::filesystem::create_directory(folder, ignored)) sync(folder.parent_path());
}

}

std::optional<std::string> Files::read(const std::filesystem::path& path, std::error_code* error) {
    OpenFile file{::open(path.c_str(), O_RDONLY | O_CLOEXEC)};
    std::string text;
    char buffer[1 << 16];
    for (;;) {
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
    makeFolder(path.parent_path());
    std::filesystem::path beside = path;
    beside += ".new";
    std::error_code error = write(beside, text);
    if (!error) std::filesystem::rename(beside, path, error);
    if (error) {
        std::error_code ignored;
        std::filesystem::remove(beside, ignored);
        return error;
    }
    return sync(path.parent_path());
}

}

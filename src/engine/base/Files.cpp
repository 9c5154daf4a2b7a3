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
    std::error_code error;
    if (path.has_parent_path()) std::filesystem::create_directories(path.parent_path(), error);
    std::filesystem::path beside = path;
    beside += ".new";
    error = write(beside, text);
    if (!error) std::filesystem::rename(beside, path, error);
    if (error) {
        std::error_code ignored;
        std::filesystem::remove(beside, ignored);
    }
    return error;
}

}

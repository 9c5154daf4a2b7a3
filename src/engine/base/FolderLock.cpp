/*
 * Holds an exclusive flock on a file in the folder; the system drops it when the descriptor
 * closes, even after a crash.
 */
#include "engine/base/FolderLock.h"

#include <fcntl.h>
#include <sys/file.h>
#include <unistd.h>

namespace engine {

FolderLock::FolderLock(const std::filesystem::path& folder) {
    std::error_code ignored;
    std::filesystem::create_directories(folder, ignored);
    file_ = ::open((folder / "lock").c_str(), O_WRONLY | O_CREAT | O_CLOEXEC, 0644);
    // LOCK_NB makes a held lock fail at once instead of waiting.
    isTaken_ = file_ >= 0 && ::flock(file_, LOCK_EX | LOCK_NB) != 0 && errno == EWOULDBLOCK;
}

FolderLock::~FolderLock() {
    if (file_ >= 0) ::close(file_);
}

}

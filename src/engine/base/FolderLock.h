// Keeps a folder for this program alone until it ends, in whatever way. A second one that wants it learns so.
#pragma once

#include <filesystem>

namespace engine {

class FolderLock {
public:
    explicit FolderLock(const std::filesystem::path& folder); // makes it if it's missing
    ~FolderLock();
    FolderLock(const FolderLock&) = delete;

    // Another program has the folder. One that can't be locked at all, such as one that can't be written, is free.
    bool isTaken() const { return isTaken_; }

private:
    int file_ = -1;
    bool isTaken_ = false;
};

}

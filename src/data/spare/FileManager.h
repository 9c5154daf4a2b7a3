// A set of data files, each by its own provider.
#pragma once

#include "data/spare/IFileProvider.h"

namespace game {

class FileManager : public std::enable_shared_from_this<FileManager> {
public:
    // Throws when two files have the same name.
    void init(const std::vector<std::shared_ptr<IFileProvider>>& fileProviders);

    FileStatus getCurrentFileStatus(const std::string& fileName) const; // unknown files aren't available
    FileUtils::FileUtilsOpArgs getFileOpArgs(const std::string& fileName) const; // empty for an unknown one
    Event<std::string> currentFileStatusChanged;                                 // the file's name

private:
    std::map<std::string, std::shared_ptr<IFileProvider>> fileProviders_;
};

}

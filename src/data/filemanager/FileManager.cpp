/*
 * Keeps the providers by file name and answers questions about a file by asking its provider.
 * Status changes of the single providers are passed on as one event that carries the file's name.
 */
#include "data/filemanager/FileManager.h"

#include "engine/base/Error.h"

namespace game {

void FileManager::init(const std::vector<std::shared_ptr<IFileProvider>>& fileProviders) {
    for (auto& provider : fileProviders) {
        const std::string& name = provider->FileName();
        // A second provider for the same name stops the setup; those before it stay registered.
        if (!fileProviders_.emplace(name, provider).second) throw Error("there are two files " + name);
        provider->CurrentFileStatusChanged.add(
            {this, [this, name] { CurrentFileStatusChanged.raise(name); }});
    }
}

FileStatus FileManager::GetCurrentFileStatus(const std::string& fileName) const {
    auto provider = fileProviders_.find(fileName);
    return provider == fileProviders_.end() ? FileStatus::NotAvailable
                                            : provider->second->CurrentFileStatus();
}

FileUtils::FileUtilsOpArgs FileManager::GetFileOpArgs(const std::string& fileName) const {
    auto provider = fileProviders_.find(fileName);
    // An unknown file gives default arguments rather than an error.
    return provider == fileProviders_.end() ? FileUtils::FileUtilsOpArgs() : provider->second->FileOpArgs();
}

}

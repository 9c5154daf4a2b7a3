/*
 * Finds providers by the name of their sandbox copy and passes on their status changes as one
 * event that carries this name. init() fills the map from which the lookups answer.
 */
#include "data/spare/FileManager.h"

#include "engine/base/Error.h"

namespace game {

void FileManager::init(const std::vector<std::shared_ptr<IFileProvider>>& fileProviders) {
    for (auto& provider : fileProviders) {
        const std::string& name = provider->fileName();
        // A name taken by an earlier init() counts too. The providers before the duplicate stay
        // registered when this throws.
        if (!fileProviders_.emplace(name, provider).second) throw Error("there are two files " + name);
        provider->currentFileStatusChanged.add(
            {this, [this, name] { currentFileStatusChanged.raise(name); }});
    }
}

FileStatus FileManager::getCurrentFileStatus(const std::string& fileName) const {
    auto provider = fileProviders_.find(fileName);
    return provider == fileProviders_.end() ? FileStatus::NotAvailable
                                            : provider->second->currentFileStatus();
}

FileUtils::FileUtilsOpArgs FileManager::getFileOpArgs(const std::string& fileName) const {
    auto provider = fileProviders_.find(fileName);
    return provider == fileProviders_.end() ? FileUtils::FileUtilsOpArgs() : provider->second->fileOpArgs();
}

}

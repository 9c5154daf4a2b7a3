// One of the player's files; an empty one is made when it is missing.
#pragma once

#include "core/files/FileWriter.h"
#include "data/spare/IFileProvider.h"

namespace game {

class SimpleSandboxFileProvider : public IFileProvider {
public:
    explicit SimpleSandboxFileProvider(const std::string& fileName)
        : IFileProvider({FileUtils::StorageType::sandbox, fileName}, FileStatus::Available) {
        if (!FileUtils::exist(fileName, FileUtils::StorageType::sandbox))
            FileWriter::write(FileUtils::getSandBoxPathToFile(fileName), {});
    }
};

}

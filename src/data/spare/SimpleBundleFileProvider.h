// A file that is shipped with the game.
#pragma once

#include "data/spare/IFileProvider.h"

namespace game {

// Looks into the bundle once, during construction, and gives the base the result as a status, so a
// missing file is NotAvailable instead of an error.
class SimpleBundleFileProvider : public IFileProvider {
public:
    explicit SimpleBundleFileProvider(const std::string& fileName)
        : IFileProvider({FileUtils::StorageType::bundle, fileName},
                        FileUtils::exist(fileName, FileUtils::StorageType::bundle)
                            ? FileStatus::Available
                            : FileStatus::NotAvailable) {}
};

}

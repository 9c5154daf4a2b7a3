// A data file that is shipped with the game. The game works on a copy among the player's files, which is replaced when
// another version is shipped; when that fails, the old one stays in use and the player is told.
//
// Texts are only read. The driver of databases derives from this one.
#pragma once

#include "data/providers/AbstractModelProviderStorageDriver.h"

namespace game {

class FileModelProviderStorageDriver : public AbstractModelProviderStorageDriver,
                                       public std::enable_shared_from_this<FileModelProviderStorageDriver> {
public:
    static constexpr int anyVersion = -1; // the player's copy stays as it is

    // With failOnAbsense the file has to be there; else a missing one is simply no data.
    FileModelProviderStorageDriver(std::string fileName, int fileVersion, bool failOnAbsense)
        : fileName_(std::move(fileName)), fileVersion_(fileVersion), failOnAbsense_(failOnAbsense) {}

    const std::string& fileName() const { return fileName_; }

    void beginLoadData(const ModelFilters& wanted, Action<Value> answer) override;

protected:
    // Brings the copy up to date. False: there is none.
    void prepareFile(Action<bool> answer);
    virtual void copyShipped(Action<bool> answer);
    virtual void readFile(Action<Value> answer);

private:
    const std::string fileName_;
    const int fileVersion_;
    const bool failOnAbsense_;
};

}

// Has the rules by which karma moves: those of the game server's last answer, else the shipped ones. It asks the server
// once. What can't be used changes nothing, and the log says why.
#pragma once

#include "core/files/FileUtils.h"
#include "level/adaptive/karma/KarmaParametersModel.h"

namespace game {

class KarmaParametersProvider : public std::enable_shared_from_this<KarmaParametersProvider> {
public:
    static constexpr const char* fileName = "karma.json";

    void load() { readFile(FileUtils::StorageType::sandbox); }
    const KarmaParametersModel& karma() const { return karma_; }

private:
    void readFile(FileUtils::StorageType storage);
    void askServer();
    void onAnswer(const JSONNode& answer);

    KarmaParametersModel karma_;
};

}

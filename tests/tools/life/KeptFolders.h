// Keeps the player's folder as it was before each call that changed the progress in it, so that the game can start again from
// each of them: root/0, root/1, …
//
//   KeptFolders kept(root, folder);
//   kept.watch(); … play … int count = kept.end();
#pragma once

#include "engine/base/Files.h"
#include "tests/support/FaultyDisk.h"
#include "tests/tools/life/PlayedGame.h"

namespace game {

class KeptFolders {
public:
    // A change in any of the files counts.
    KeptFolders(std::filesystem::path root, std::filesystem::path folder,
                std::vector<std::string> files = {"ud.json"})
        : root_(std::move(root)), folder_(std::move(folder)), files_(std::move(files)) {}

    void watch() {
        FaultyDisk::watch(folder_);
        FaultyDisk::beforeCall = [this] { keep(); };
    }
    int keep() { // as it is now, unless that is there already; gives how many there are
        std::lock_guard lock(turn_);
        std::string now;
        for (auto& file : files_) now += Files::read(folder_ / file).value_or("") + "\n";
        if (std::exchange(last_, now) != now) PlayedGame::copy(folder_, root_ / std::to_string(count_++));
        return count_;
    }
    int end() {
        FaultyDisk::beforeCall = {};
        return keep();
    }

private:
    const std::filesystem::path root_, folder_;
    const std::vector<std::string> files_;
    int count_ = 0;
    std::string last_;
    std::mutex turn_; // the log is written beside the game
};

}

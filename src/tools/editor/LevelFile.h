// The text of a level on the disk while somebody changes it. Each stroke is kept in the editor's own folder until all of it is
// saved, so that a crash loses nothing.
#pragma once

#include "core/game.h"

#include <filesystem>

namespace game {

class LevelFile {
public:
    // `boards`: the folder in `levels` that has other boards of the same levels, such as "night".
    LevelFile(const std::filesystem::path& levels, int number, const std::string& boards = "");

    static std::filesystem::path pathOf(const std::filesystem::path& levels, int number,
                                        const std::string& boards = "");

    const int number;
    const std::string boards;
    std::string name() const; // "60.level", "night/12.level"

    const std::string& opened() const { return opened_; }  // what stood there then, or was saved since
    std::string onDisk() const;                            // empty: there is no such file
    static std::string versionOf(const std::string& text); // as the editor's server counts

    void keep(const std::string& text); // a stroke
    // What an earlier run didn't save; taking it also takes what had been opened then.
    std::optional<std::string> kept() const;
    std::string takeKept();
    void accept(const std::string& text); // it stands there now; nothing else is kept

private:
    std::filesystem::path keptPath(const char* what) const;

    const std::filesystem::path path_;
    std::string opened_;
};

}

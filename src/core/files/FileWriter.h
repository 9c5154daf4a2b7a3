// Writes the player's files beside the main thread, so that no crash leaves half of one.
//
// Files are written in the order of the calls; while one waits, a newer text takes its place. Each is written beside
// the old file and moved over it in one step. What still waits when the program ends is written then.
#pragma once

#include "core/game.h"
#include "engine/base/Action.h"

namespace game {

class FileWriter {
public:
    using Done = Action<std::error_code>;

    // `done` comes on the main thread once this text or a newer one is on the disk, or with the error.
    static void write(const std::filesystem::path& file, std::string text, Done done = {});

    // The newest text, also while it waits. May take as long as a write; from any thread.
    static std::optional<std::string> read(const std::filesystem::path& file,
                                           std::error_code* error = nullptr);

    // Drops what waits for the file and deletes it.
    static void deleteFile(const std::filesystem::path& file);

    static void finish(); // writes all that waits before it returns
};

}

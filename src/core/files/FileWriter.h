// Writes the player's files beside the main thread, so that no crash leaves half of one.
//
// Files are written in the order of the calls; while one waits, a newer text takes its place. Each is written beside
// the old file and moved over it in one step, unless it only grows. What still waits when the program ends is written
// then.
//
// Whoever reads or changes such a file in another way does it here, too: each of these calls finds the files as if
// nothing waited. They come from any thread and may take as long as a write.
#pragma once

#include "core/game.h"
#include "engine/base/Action.h"

#include <filesystem>

namespace game {

class FileWriter {
public:
    using Done = Action<std::error_code>;

    // `done` comes on the main thread once this text or a newer one is on the disk, or with the error; a deletion is
    // one.
    static void write(const std::filesystem::path& file, std::string text, Done done = {});

    // Behind what the file holds. A crash may leave a part of it, and lose what came in the last moment; so may an error,
    // after which only a whole write() mends the file.
    static void append(const std::filesystem::path& file, std::string text, Done done = {});

    static std::error_code writeNow(const std::filesystem::path& file, std::string_view text);
    static std::optional<std::string> read(const std::filesystem::path& file,
                                           std::error_code* error = nullptr);
    static bool exists(const std::filesystem::path& file);
    static bool deleteFile(const std::filesystem::path& file); // false when there is none

    static void finish(); // writes all that waits before it returns
    // For who deletes the player's files before the program ends: what waits and what is still ordered is neither written nor
    // answered.
    static void stop();
};

}

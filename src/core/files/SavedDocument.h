// A JSON document that the player must not lose, such as the progress.
//
// It is replaced as a whole, and after it a copy of it. Both end with a checksum, so one that was damaged is set aside
// as "name.damaged" and the other takes its place. The player is told of that, and when saving fails. Main thread only.
#pragma once

#include "core/json/JSONNode.h"
#include "engine/base/Action.h"

#include <filesystem>

namespace game {

class SavedDocument {
public:
    // In a later frame, with a new and empty object when there is no such file.
    static void read(const std::filesystem::path& path, Action<JSONClass> done);
    // `done` tells whether this text or a newer one is on the disk.
    static void write(const std::filesystem::path& path, const JSONNode& document, Action<bool> done = {});
};

}

// In how many minutes the player is reminded, by what the folder says; nothing: it isn't planned.
#pragma once

#include "core/files/FileWriter.h"
#include "core/json/JSONNode.h"
#include "core/ports/INotificationManager.h"
#include "core/registry/ComponentProvider.h"
#include "engine/device/Device.h"

namespace game {

inline std::optional<int> minutesUntilReminder(const char* name) {
    int id = D::i<INotificationManager>()->getNotification(name)->id;
    auto file = FileWriter::read(Device::dataFolder() / "reminders.json").value_or("[]");
    for (auto& one : JSONNode::parse(file).childs())
        if (one["id"].asInt() == id)
            return int(std::chrono::round<std::chrono::minutes>(one["time"].asDateTime() - Device::utcNow())
                           .count());
    return {};
}

}

// A reminder whose texts stand in the game's tables.
#pragma once

#include "core/json/JSONNode.h"
#include "core/ports/IPushNotification.h"
#include "engine/base/Type.h"

namespace game {

class SerializedPushNotification : public IPushNotification {
public:
    std::string titleKey = "game_name", messageKey;

    std::string title() const override;
    std::string message() const override;

    virtual JSONNode toJson() const; // as it is stored, each value as a text
    static std::shared_ptr<SerializedPushNotification> fromJson(const JSONNode& json);

    static void describe(Describe<SerializedPushNotification>&);

protected:
    virtual void read(const JSONNode& json);
};

}

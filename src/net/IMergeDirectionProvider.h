// Chooses whose progress goes on when the server knows another one of this player than the device.
#pragma once

#include "core/json/JSONNode.h"
#include "engine/base/Action.h"

namespace game {

enum class MergeDirection { NoMerge, UseDevice, UseServer };

class IMergeDirectionProvider {
public:
    virtual ~IMergeDirectionProvider() = default;
    // `answer` is that of the log-in. Calls back once, now or later.
    virtual void getDirection(const JSONNode& answer, Action<MergeDirection> callback) = 0;
};

// The one of the higher rank; the device's if they are equal or not known.
class MergeDirectionProviderByRank : public IMergeDirectionProvider {
public:
    void getDirection(const JSONNode& answer, Action<MergeDirection> callback) override;
};

}

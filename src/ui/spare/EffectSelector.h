// An effect in a rich and in a light form. How many rich ones may be seen at once depends on the memory of the device;
// without an EffectSelectorController all are rich.
#pragma once

#include "core/game.h"
#include "engine/base/Lock.h"
#include "engine/scene/SceneNode.h"

namespace game {

class EffectSelectorController : public Scriptlet {
public:
    struct EffectCountByMemory {
        int memory = 0; // megabytes, from which on
        int effectCount = 10;
        static void describe(Describe<EffectCountByMemory>&);
    };
    std::vector<EffectCountByMemory> memoryTable; // empty: no limit

    int maxHdCount() const;
    // Until the token is released. It holds nothing when there are enough rich ones.
    [[nodiscard]] Lock takePlace();

    void onCreate() override;
    static void describe(Describe<EffectSelectorController>&);

private:
    int count_ = 0;
};

// It keeps the form that it got when it was switched on.
class EffectSelector : public Scriptlet {
public:
    Ref<SceneNode> hdEffect, mdEffect;

    void onEnable() override;
    void onDisable() override;
    static void describe(Describe<EffectSelector>&);

private:
    void show(bool hd, bool md);
    Lock place_;
};

}

// Pictures that are there by day or by night only: they fade with the light.
//
// What is seen at both times belongs in neither list; two halves that fade into each other would show what is behind them.
#pragma once

#include "core/game.h"
#include "engine/draw/SpriteRenderer.h"

namespace game {

class DisablingObjectsContainer : public Scriptlet {
public:
    std::vector<Ref<SpriteRenderer>> daySpriteRenderers, nightSpriteRenderers;

    void setDayTime(float progress); // 0 is full day, 1 full night

    void onEnable() override;
    void onDisable() override;
    static void describe(Describe<DisablingObjectsContainer>&);
};

}

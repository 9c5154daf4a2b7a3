// A bubble that tells in a line what a thing is. It stands beside that and goes by itself, or with the next touch. Found
// through the scene's registry.
#pragma once

#include "core/game.h"
#include "engine/ui/Label.h"
#include "engine/ui/UiRect.h"

namespace game {

class Tip : public Scriptlet {
public:
    Ref<UiRect> bubble;
    Ref<Label> words;
    double stay = 4; // seconds

    // In the world; it keeps off what else is taken.
    void show(const std::string& text, const Rect& thing, const std::vector<Rect>& taken = {});

    void onCreate() override;
    void onFrame() override;
    static void describe(Describe<Tip>&);

private:
    Rect inUnits(const Rect& inWorld) const;

    double end_ = 0; // unscaled time
};

}

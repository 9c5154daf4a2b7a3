// What the friend beside the window of a lost level says, once it was lost several times in a row: each time something else,
// first about what is still missing. On the island it stays silent.
#pragma once

#include "engine/ui/Label.h"
#include "engine/ui/UiRect.h"
#include "presentation/hints/SimplifiedHints.h"

namespace game {

class AbstractInGameCycleController;

class LossAdvice : public Scriptlet {
public:
    static constexpr int lossesInARow = 3;

    Ref<SimplifiedHints> things;          // there is a text for each: "advice_" and its tag
    std::vector<std::string> generalKeys; // of texts that fit every level
    Ref<UiRect> bubble;
    Ref<Label> words;

    void onStart() override;
    static void describe(Describe<LossAdvice>&);

private:
    std::vector<std::string> keysFor(const AbstractInGameCycleController& session) const;
    void say(const std::string& text);
};

}

// On the island, when the sky opens: for a moment all is dimmed but the icon that leads there, and a bubble says why to look. It
// waits until no window is open and no note of a task lies over the icon. It takes no touch from anybody: the first one ends it, as
// some seconds do.
#pragma once

#include "core/i18n/UILocalize.h"
#include "lobby/scenarios/AbstractLobbyTutorial.h"
#include "lobby/scenarios/HintMask.h"

namespace game {

class DarkModeStartTutorial : public AbstractLobbyTutorial {
public:
    Ref<SceneNode> words; // beside the icon
    Ref<UILocalize> text;
    std::string textByDay; // its key, when no star is to be seen
    Ref<HintMask> darkness;
    float secondsToRead = 6;

    void pointAt(Ref<SceneNode> icon) { icon_ = std::move(icon); }
    const Ref<SceneNode>& icon() const { return icon_; }
    bool isTutorialCompleted() const override { return wasSeen_; }

    void onLateFrame() override;
    static void describe(Describe<DarkModeStartTutorial>&);

protected:
    void startTutorial() override;
    void markTutorialAsCompleted(bool) override {} // whoever shows it remembers it

private:
    Steplet show();
    bool isCovered() const;
    void dim(double sinceStart);
    void follow();

    Ref<SceneNode> icon_;
    bool wasSeen_ = false;
    float mostDark_ = 0;
};

}

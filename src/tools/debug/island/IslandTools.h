// Light, people and camera of the island. Their buttons are pressed through the act "tool".
#pragma once

#include "engine/ui/InputField.h"
#include "engine/ui/Label.h"
#include "lobby/objects/IsoAlive.h"
#include "tools/debug/BaseDebugTool.h"

namespace game {

class LobbyFxSwitcher : public BaseDebugTool {
public:
    void setDay();
    void setNight();
    void switchFxDisabler(); // all decorations, or none
    void enableSomeObject(); // one group of them
    void disableSomeObject();
    static void describe(Describe<LobbyFxSwitcher>&);

private:
    void dayAction();
    void nightAction();
    void switchAction();
    void enableAction();
    void disableAction();
};

// More of one person of the island, and fewer.
class RuxaTestController : public BaseDebugTool {
public:
    std::string isoAliveName = "captain";

    void addRuxa();
    void disableRuxa();
    void toolAction() override;
    static void describe(Describe<RuxaTestController>&);

private:
    bool someInit();
    void addAction();
    void deactivateAction();
    std::vector<Ref<IsoAlive>> findTargets(Inactive inactive = Inactive::Skip) const; // who are there

    Ref<IsoAlive> mainRuxa_; // the first that was found
};

class CameraControllerDebugController : public BaseDebugTool {
public:
    Ref<InputField> countInputField; // a factor

    void setZoom();
    void setScroll();
    static void describe(Describe<CameraControllerDebugController>&);

private:
    void zoomAction();
    void scrollAction();
};

// Shows what the story calls the player.
class SetPlayerNameTools : public BaseDebugTool {
public:
    static constexpr const char* variableName = "Name";

    Ref<Label> userName;

    void updateName();
    static void describe(Describe<SetPlayerNameTools>&);

private:
    void updateNameAction();
};

}

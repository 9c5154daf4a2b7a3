// The quick menu of a level: other levels, its end, more moves, the rate of frames. A level that is left after a move gives its
// life back.
#pragma once

#include "engine/ui/InputField.h"
#include "engine/ui/Label.h"
#include "engine/ui/UiRect.h"
#include "tools/debug/DebugToolsList.h"
#include "tools/debug/level/DamageChecker.h"
#include "tools/debug/player/DebugLevelChooser.h"

namespace game {

class InGameDebugToolsMenu : public DebugToolsList {
public:
    Ref<SceneNode> canvasBlueprint; // comes and goes with the menu
    Ref<DebugLevelChooser> levelChooser;
    Ref<DamageChecker> damageChecker;
    Ref<Label> adaptivityVersionlIndicator;
    std::string languagePopup = "SettingsPopup/changeLanguage";
    Ref<InputField> levelField, rateField;
    Ref<UiRect> mainPanel, additionalPanel, indicatorsPanel;

    void hideMenu() override;
    void switchPanel();
    void movePanel();
    void onButtonCloseClick();
    void onButtonNextLvlClick();
    void onButtonPrevLvlClick();
    void onButtonRestartClick();
    void onButtonWinClick();
    void onButtonAddStepsClick();
    void onButtonRemoveStepsClick();
    void startLvlByName();
    void setFPS();
    void changeLanguageButton();

    void onEnable() override;
    static void describe(Describe<InGameDebugToolsMenu>&);

protected:
    void startLevel(const std::string& name);

private:
    void place(float left);
    void onSceneLoaded(const std::string& name);
    static std::string adaptivityVersionText();
};

// With the piggy bank and the levels of chests.
class FMInGameDebugToolsMenu : public InGameDebugToolsMenu {
public:
    Ref<InputField> piggyField, chestField;

    void addToPiggyBank();
    void startChestLvl();
    static void describe(Describe<FMInGameDebugToolsMenu>&);
};

}

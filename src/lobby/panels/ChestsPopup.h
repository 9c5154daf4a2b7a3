// How far the player is with the chests of the present episode; or, while the next level waits, for how long.
#pragma once

#include "engine/ui/Button.h"
#include "goods/views/ResourceViewFactoryMap.h"
#include "models/catalogue/LvlModel.h"
#include "ui/popups/VexelUIPopup.h"

namespace game {

class ChestPlayButton;

class ChestsPopup : public VexelUIPopup {
public:
    static constexpr const char* blueprintName = "ChestPopups/OpenChestsPopup";

    std::vector<Ref<SceneNode>> chestsDisabled, chestsClosed, chestsOpened; // of each chest one
    Ref<SceneNode> awardArea;                                               // what the next one holds
    Ref<ResourceViewFactoryMap> resourceFactory;
    Ref<Label> keyCountLabel;
    Ref<Button> playButton;
    Ref<SceneNode> timerArea;
    Ref<Label> timerLabel;

    void initDisabled(Ref<ChestPlayButton> button); // whose timer it shows; it closes with its end
    void initStandart(int keyCount, std::shared_ptr<LvlModel> level);
    void play();

    void onFrame() override;
    static void describe(Describe<ChestsPopup>&);

private:
    std::shared_ptr<LvlModel> lvlModel_;
    Ref<ChestPlayButton> chestPlayButton_;
};

}

// Adds to a popup what belongs to the level at hand: a badge for a hard one, and a sign of each event that counts there. Nobody
// lists the events: each brings its `goalsSign`. Signs stand beside the popup, one on each side at most; where one is taken
// it goes to the other, mirrored.
#pragma once

#include "live/events/framework/RuxaBaseSinglePlayerEvent.h"

namespace game {

class PopupDecorator : public Scriptlet {
public:
    struct AssetRefContainer {
        std::string eventName = {};              // or hardLvlName, darkModeName
        PathAndBundleNamePair assetRef = {};     // a blueprint; may take the event, or be a BarrelContainer
        Ref<SceneNode> parent = {};              // absent: that of all signs
        bool turnOnParentInsteadLoading = false; // it is there already
        Ref<BaseSinglePlayerEvent> singlePlayerEvent = {};
        static void describe(Describe<AssetRefContainer>&);
    };
    static constexpr const char *hardLvlName = "hardLvl", *darkModeName = "fm_darkMode";

    std::vector<AssetRefContainer> barrelContainers;
    Ref<SceneNode> defaultBarrelContainer; // goes when a decoration takes its place; may be missing
    Ref<SceneNode> parent;                 // of the events' signs
    bool decorateOnStart = true;

    void addDecorator(const Ref<BaseSinglePlayerEvent>& event, PathAndBundleNamePair link);
    void decorate(); // for the level that the popup is about, or the one that is played
    // Once the level's board is there: only that tells whether it is hard.
    void decorate(std::shared_ptr<LvlModel> level, const std::string& lvlTitle = {},
                  const Action<>& onPlay = {}, const Action<>& onClose = {});

    void onStart() override;
    static void describe(Describe<PopupDecorator>&);

private:
    Steplet show(std::shared_ptr<LvlModel> level, std::string lvlTitle, Action<> onPlay, Action<> onClose);
    std::vector<AssetRefContainer> getActiveDecorations(const std::shared_ptr<LvlModel>& level) const;
    bool findSide(const Ref<SceneNode>& sign); // false: both are taken

    std::array<bool, 2> isSideTaken_{}; // left, right
};

}

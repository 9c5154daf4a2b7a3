// The window of a feast: all its episodes in a row. First it shows what the last level has changed, then a full one gives its
// gift. The gift is the player's before anything of it is seen.
#pragma once

#include "core/i18n/UILocalize.h"
#include "engine/base/Lock.h"
#include "goods/views/ResourceViewFactoryMap.h"
#include "live/events/episodes/EpisodeView.h"
#include "live/events/episodes/EpisodesEvent.h"
#include "live/events/framework/SinglePlayerEventMainPopup.h"
#include "live/events/framework/TutorialPopupController.h"

namespace game {

class EpisodesMainPopup : public SinglePlayerEventMainPopup {
public:
    std::vector<Ref<EpisodeView>> episodes;
    Ref<SceneNode> bubble; // over the present one: what it will give
    Ref<SceneNode> bubbleTail;
    Ref<ResourceViewFactoryMap> bubbleGoods;
    float bubbleThing = 84,
          bubbleEdge = 470;          // how wide a thing in it is; how far from the middle it may reach
    Ref<TimerView> episodeTimerView; // below the present one
    Ref<UILocalize> buttonText;
    OnOffObjects finalObjects; // on once all are done
    OnOffObjects missedWords;  // after one that was missed
    Ref<SceneNode> rewardBlueprint;
    std::vector<Ref<TutorialPopupController>> lessons; // of each one comes in a visit

    void objectiveInit(const PopupArguments& arguments) override;
    bool onPlayButtonClicked() override;

    void onDestroy() override;
    static void describe(Describe<EpisodesMainPopup>&);

protected:
    void onPopupAppeared() override;

private:
    int seenEpisode() const; // the one of which the player has yet to see something; else the present one
    int stateOf(int episode) const;
    void showAll();
    void showBubble();
    void onChanged();
    Steplet play();
    Steplet giveReward();

    Ref<EpisodesEvent> feast_;
    std::shared_ptr<ProductModel> gift_;  // has been given, and is yet to be seen
    ResourceViewFactoryMap::Views goods_; // in the bubble
    Lock counters_;
};

}

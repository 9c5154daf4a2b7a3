// All boosts that a popup offers for a level. While none is open yet, it is hidden and its popup is lower.
//
// Now and then it draws the player's eye to a boost that isn't chosen.
#pragma once

#include "engine/draw/Particles.h"
#include "engine/ui/UiRect.h"
#include "presentation/popups/PreingameBoostController.h"
#include "ui/popups/VexelUIPopup.h"

namespace game {

class PreingameBoostShelf : public Scriptlet {
public:
    std::vector<Ref<PreingameBoostController>> boostControllers; // the weakest first
    double delay = 2;                                            // seconds between two highlights
    Ref<Particles> highlighEffect;                               // goes from boost to boost
    Ref<SceneNode> amuletTutorial;                               // the template
    Ref<UiRect> window;
    float height = 0; // of its own part of the window

    void setup(std::shared_ptr<LvlModel> level);
    // A script can open its popup without a level. True: it was, and is gone.
    bool closeWithoutLevel(VexelUIPopup& popup) const;
    std::vector<std::string> chosen() const; // the resources of those that are chosen
    void choose(const std::string& resource);
    void takeAlong() const; // into the level

    // A boost that is open, and of which the player never got any, with whatever level it may have opened then: now he does.
    // One boost a level.
    void tryGive();
    static std::string giftMark(const std::string& boost) { return boost + "_gift"; }
    // A lost level: shows the strongest boost that the player has. Once for each level, and only in some.
    void tryOffer();

    void onStart() override { startSteplet(highlight()); }
    static void describe(Describe<PreingameBoostShelf>&);

private:
    // False: it was offered for this level before, or taken along, or the level is none of those with offers.
    bool markAsOffered(const std::string& boost) const;
    Steplet highlight();

    std::shared_ptr<LvlModel> level_;
};

}

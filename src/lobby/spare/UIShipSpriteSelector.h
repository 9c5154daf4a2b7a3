// Shows the player's lives as a ship: one picture for each number of them, others for how long they are unlimited.
#pragma once

#include "data/resources/ResourceUserData.h"
#include "engine/ui/Image.h"

namespace game {

class UIShipSpriteSelector : public Scriptlet {
public:
    std::vector<std::string> products; // that make lives unlimited, the shortest time first

    std::string wantedName() const; // of the picture for what the player has now

    void onCreate() override;
    void onStart() override { update(); }
    static void describe(Describe<UIShipSpriteSelector>&);

private:
    void onChanged(int64_t, int64_t) { update(); }
    void update();

    std::shared_ptr<ResourceUserData> lives_;
    std::vector<int64_t> expireDates_{0}; // seconds, from where on the next picture is shown
    std::string shipTextureName_;
};

}

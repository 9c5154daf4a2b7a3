// In the summary of an event with visitors: those who were served stand beside what they paid, when that is all there is to see.
#pragma once

#include "core/game.h"
#include "engine/ui/UiRect.h"

namespace game {

class ServedGuests : public Scriptlet {
public:
    std::string eventName;
    std::vector<std::string> faces; // as in its window
    Ref<SceneNode> guest;           // the template: a place for a face
    Ref<UiRect> paid;               // steps aside

    void onStart() override;
    static void describe(Describe<ServedGuests>&);
};

}

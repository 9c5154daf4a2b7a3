// The postcard at the end of a day: the island as it is then, in a frame of what the day was about. It falls onto the table,
// is stamped, and then leads on.
#pragma once

#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "ui/popups/VexelUIPopup.h"

namespace game {

class CompleteLocationPopup : public VexelUIPopup {
public:
    Ref<Image> picture, card, stamp;
    Ref<Label> day, title;
    Ref<SceneNode> postmark, next;
    Ref<SceneNode> friends; // a child for each day, of which one is shown

    void objectiveInit(const PopupArguments& arguments) override; // a texture of the whole screen

    void onStart() override;
    static void describe(Describe<CompleteLocationPopup>&);

protected:
    void onPopupAppeared() override;

private:
    void stampIt();
};

}

// What the windows of all offers do alike: as long as one is open, what other devices did waits, and it closes by itself once
// its offer can't be bought any more and nothing flies. So it does below another window, too.
//
//   OfferWindow::watch(popup, [this] { return isForSale(); });       asked each frame
#pragma once

#include "engine/base/Steplet.h"
#include "ui/popups/Popup.h"

namespace game {

class OfferWindow {
public:
    using Question = std::function<bool()>;
    static void watch(const Ref<Popup>& popup, Question isForSale);

private:
    static Steplet closeWhenOver(Ref<Popup> popup, Question isForSale);
    static bool isBusy(const SceneNode& window);
};

}

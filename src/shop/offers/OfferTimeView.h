// How long an offer stays: "Here for 23h 59m". Without a timer it shows what others write into its label.
#pragma once

#include "engine/ui/UiRect.h"
#include "ui/widgets/TimerView.h"

namespace game {

class OfferTimeView : public TimerView {
public:
    Ref<UiRect> frame; // as wide as the words need

    static std::string sentence(double seconds);

    void onFrame() override;
    static void describe(Describe<OfferTimeView>&);
};

}

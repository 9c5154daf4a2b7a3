// What is offered for sale, and to whom.
#pragma once

#include "engine/ui/Button.h"
#include "engine/ui/InputField.h"
#include "tools/debug/BaseDebugTool.h"

namespace game {

class OfferStarter : public BaseDebugTool {
public:
    Ref<InputField> input; // the name of an offer of the chain

    void startOffer();
    static void describe(Describe<OfferStarter>&);

private:
    void startOfferAction();
};

// All special offers are new to the player again.
class DebugToolSpecialOfferResetter : public BaseDebugComponent {
public:
    Ref<Button> button;

    void resetSpecialOfferAction();
    static void describe(Describe<DebugToolSpecialOfferResetter>&);

protected:
    void init() override;
};

// The same without a new visit. Their pauses stay.
class SpecialOfferResetter : public BaseDebugTool {
public:
    void ressetSpecialOffer();
    static void describe(Describe<SpecialOfferResetter>&);

private:
    void resetSpecialOfferAction();
};

// Makes the player one who has paid so much, for whom a special offer chooses its products anew.
class DebugToolNyOfferSegmentChanger : public BaseDebugTool {
public:
    Ref<InputField> offerName, purchaseCountText, maxBillText, avgBillText, lastPurchase;

    void onClick();

    void onStart() override;
    static void describe(Describe<DebugToolNyOfferSegmentChanger>&);

private:
    void changeUserBillInfo() const;
};

// The gifts of social networks, with the sessions that they count.
class DebugToolsFBOffersInfo : public Scriptlet {
public:
    void showOfferInfo();
    static void describe(Describe<DebugToolsFBOffersInfo>&);
};

}

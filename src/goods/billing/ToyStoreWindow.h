// Asks the player whether to buy something, as the store of a device does.
#pragma once

#include "core/game.h"
#include "engine/device/sdk/StoreSdk.h"
#include "engine/scene/Scriptlet.h"
#include "engine/ui/Label.h"

namespace game {

class ToyStoreWindow : public Scriptlet {
public:
    Ref<Label> title, price, buyText;

    // Absent when there is nothing to show it with.
    static Ref<ToyStoreWindow> ask(const StoreSdk::Product& product, Action<bool> answer);
    void buy() { close(true); }
    void cancel() { close(false); }

    void onStart() override;
    static void describe(Describe<ToyStoreWindow>&);

private:
    void close(bool buys);

    Action<bool> answer_;
};

}

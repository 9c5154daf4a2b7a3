// Stands in for the store of a device where there is none: it sells all that a store would, in a window of its own, for no
// money at all. It remembers what it has sold in "toy_store.json", and delivers at each start what the game hasn't completed.
#pragma once

#include "core/json/JSONNode.h"
#include "engine/device/sdk/StoreSdk.h"
#include "goods/billing/ToyStoreWindow.h"

#include <filesystem>

namespace game {

class ToyStore : public StoreSdk {
public:
    // What it does with the next purchase, or when asked for earlier ones. Real stores know all of it.
    enum class Mode {
        sells,
        cancels, // says that the player has cancelled
        fails,   // refuses
        silent,  // never answers, and takes nothing
        late,    // takes the money, and delivers after the next start
        twice,   // delivers twice
        closed,  // can't be opened
    };
    static inline Mode mode = Mode::sells;
    static constexpr const char* fileName = "toy_store.json";

    static void replaceMissingStore();

    std::string name() const override;
    void start(const std::string& environment, Action<> done) override;
    void open(const std::vector<Entry>& catalogue, Action<std::string> done) override;
    std::optional<Product> product(const std::string& id) const override;
    void buy(const std::string& id, const std::string& note, Action<Refusal> refused) override;
    void restore(Action<> done) override;
    void finish(const Delivery& delivery, Processed processed) override;
    bool isWindowOpen() const override { return bool(window_); }

    // What the present player hasn't bought, as its file; nothing when there is no such sale.
    JSONClass soldToOthers() const;

private:
    static std::filesystem::path file();
    void sell(const std::string& id, const std::string& note, const Action<Refusal>& refused);
    void deliver(const JSONNode& sale);
    void deliverOpenOnes();
    void save(Action<bool> done = {}) const;

    std::vector<Entry> catalogue_;
    JSONNode sold_; // a list; nothing until the file is read
    Ref<ToyStoreWindow> window_;
};

}

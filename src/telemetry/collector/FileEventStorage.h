// Keeps events in memory and in a file of the player's folder, a line each. A kill costs what came in the last moment.
//
//   auto storage = std::make_shared<FileEventStorage>();
//   storage->load();
//
// The file is written anew when the game goes to the background, when the last event is gone, and after an error; until
// then it may still have events that were deleted.
#pragma once

#include "engine/base/Action.h"
#include "telemetry/collector/BaseEventStorage.h"

#include <filesystem>

namespace game {

class FileEventStorage : public BaseEventStorage, public std::enable_shared_from_this<FileEventStorage> {
public:
    static constexpr const char* dataFileName = "events.txt";
    static constexpr size_t mostEvents = 30'000; // the newest ones stay

    void load();   // beside the main thread; what is stored meanwhile comes behind
    void forget(); // all events, and the file; nothing is stored any more

    int storedEventsCount() const override;
    void storeEvent(const TrackedEvent& event, bool forceSendAfterStorage) override;
    std::vector<StoredEvent> getEvents(int amount, int after = -1) override;
    void deleteEvents(const std::vector<int>& ids) override;

private:
    using Events = std::map<int, std::shared_ptr<const StoredEvent>>;
    struct Loaded {
        Events events;
        bool isClean = true; // the file holds these and nothing else
    };

    static std::filesystem::path file();
    static Loaded read();
    void onLoaded(const Loaded& loaded);
    void append(std::string line);
    void saveState();
    void onSaved(std::error_code error);

    mutable std::mutex mutex_; // of the events
    Events events_;
    int maxId_ = -1;
    enum { Loading, Open, Closed } state_ = Loading;
    std::vector<std::pair<TrackedEvent, bool>> waiting_; // for the end of loading
    bool isDamaged_ = false;                             // the file: only a whole new one mends it
    bool isSaving_ = false, savesAgain_ = false;
};

}

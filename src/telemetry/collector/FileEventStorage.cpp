/*
 * Holds events in a map ordered by id and mirrors them in a file, one line appended for each new
 * event. load() reads the file in a hard task, and onLoaded() then opens the storage and stores
 * what has waited. The mutex guards the map alone; the state and the save flags have no lock and
 * belong to the main thread. saveState() replaces the whole file, and append() falls back on it
 * when a write has failed.
 */
#include "telemetry/collector/FileEventStorage.h"

#include "core/files/FileUtils.h"
#include "core/files/FileWriter.h"
#include "core/registry/ComponentProvider.h"
#include "core/steplets/AppStateListener.h"
#include "core/steplets/HardTaskManager.h"

namespace game {

std::filesystem::path FileEventStorage::file() { return FileUtils::getSandBoxPathToFile(dataFileName); }

FileEventStorage::Loaded FileEventStorage::read() {
    Loaded loaded;
    std::string text = FileWriter::read(file()).value_or("");
    // A last line without its end was cut off. The file is then written anew, or the next event
    // would be appended to that remnant.
    loaded.isClean = text.empty() || text.ends_with('\n');
    for (std::string_view rest = text; !rest.empty();) {
        size_t end = std::min(rest.find('\n'), rest.size());
        // Keyed by id, so a line that is in the file twice gives one event.
        if (auto event = StoredEvent::load(rest.substr(0, end)))
            loaded.events[event->id] = std::make_shared<StoredEvent>(std::move(*event));
        else
            loaded.isClean = false;
        rest.remove_prefix(std::min(end + 1, rest.size()));
    }
    while (loaded.events.size() > mostEvents) loaded.events.erase(loaded.events.begin());
    return loaded;
}

void FileEventStorage::load() {
    HardTaskManager::runHardTask(&FileEventStorage::read, {this, &FileEventStorage::onLoaded});
    if (auto state = D::i<AppStateListener>())
        state->onApplicationPauseEvent.add({this, [this](bool paused) {
                                                if (paused && state_ == Open) saveState();
                                            }});
}

void FileEventStorage::onLoaded(const Loaded& loaded) {
    // forget() may have come during the read; its events must not return.
    if (state_ != Loading) return;
    state_ = Open;
    {
        std::lock_guard lock(mutex_);
        events_ = loaded.events;
        // New ids go on above the loaded ones, so none is used twice. With nothing loaded maxId_
        // stays -1 and the first event gets 0.
        if (!events_.empty()) maxId_ = events_.rbegin()->first;
    }
    if (!loaded.isClean) saveState();
    // Works only after state_ is Open, as storeEvent() would put them back into the queue before
    // that.
    for (auto& [event, forceSend] : std::exchange(waiting_, {})) storeEvent(event, forceSend);
}

int FileEventStorage::storedEventsCount() const {
    std::lock_guard lock(mutex_);
    return int(events_.size());
}

void FileEventStorage::storeEvent(const TrackedEvent& event, bool forceSendAfterStorage) {
    if (state_ == Loading) waiting_.emplace_back(event, forceSendAfterStorage);
    if (state_ != Open) return;
    auto stored = std::make_shared<const StoredEvent>(++maxId_, event);
    {
        std::lock_guard lock(mutex_);
        // The new id is the highest, so the end is the right hint, and the first entry is the
        // oldest when the limit is passed.
        events_.emplace_hint(events_.end(), stored->id, stored);
        if (events_.size() > mostEvents) events_.erase(events_.begin());
    }
    append(stored->save() + "\n"); // a file that is saved just now may have it twice, which does no harm
    eventCountChanged.raise(forceSendAfterStorage);
}

void FileEventStorage::append(std::string line) {
    // The line can be dropped, since storeEvent() has put the event into the map and the save
    // writes it from there.
    if (isDamaged_) return saveState();
    FileWriter::append(file(), std::move(line), {this, [this](std::error_code error) {
                                                     if (error) saveState();
                                                 }});
}

std::vector<StoredEvent> FileEventStorage::getEvents(int amount, int after) {
    std::lock_guard lock(mutex_);
    std::vector<StoredEvent> found;
    // Strictly behind the given id, so the default of -1 includes id 0.
    for (auto place = events_.upper_bound(after); place != events_.end() && amount-- > 0; ++place)
        found.push_back(*place->second);
    return found;
}

void FileEventStorage::deleteEvents(const std::vector<int>& ids) {
    bool isEmpty;
    {
        std::lock_guard lock(mutex_);
        for (int id : ids) events_.erase(id);
        isEmpty = events_.empty();
    }
    // Posted rather than called, because this may run on another thread and the save flags have no
    // lock.
    if (isEmpty) Workers::post({this, &FileEventStorage::saveState});
}

void FileEventStorage::saveState() {
    // However many requests come during a save, they lead to one more save after it.
    if (std::exchange(isSaving_, true)) {
        savesAgain_ = true;
        return;
    }
    FileWriter::Done done{this, &FileEventStorage::onSaved};
    // Builds the text without holding up whoever stores an event meanwhile; those come behind it.
    HardTaskManager::runHardTask([self = shared_from_this(), done] {
        std::vector<std::shared_ptr<const StoredEvent>> events;
        auto takeNew = [&] {
            int last = events.empty() ? -1 : events.back()->id;
            for (auto place = self->events_.upper_bound(last); place != self->events_.end(); ++place)
                events.push_back(place->second);
        };
        std::string text;
        // Remembers how far it got: with 1000 events in the first round and 3 new ones in the
        // second, the second call adds just those 3.
        auto write = [&, written = size_t(0)]() mutable {
            for (; written < events.size(); ++written) text.append(events[written]->save()) += '\n';
        };
        {
            std::lock_guard lock(self->mutex_);
            takeNew();
        }
        write();
        // Held until the write is handed over. An event that isn't in the text yet can enter the
        // map only afterwards, so its line is appended behind the new file and not lost with the
        // old one.
        std::lock_guard lock(self->mutex_);
        takeNew();
        write();
        FileWriter::write(file(), std::move(text), done);
    });
}

void FileEventStorage::onSaved(std::error_code error) {
    isSaving_ = false;
    isDamaged_ = bool(error); // as long as the disk is full, each new event tries again
    // After an error it isn't repeated at once; isDamaged_ makes the next event try.
    if (std::exchange(savesAgain_, false) && !error) saveState();
}

void FileEventStorage::forget() {
    // Closed first, so storeEvent() and a late onLoaded() do nothing from here on.
    state_ = Closed;
    waiting_.clear();
    std::lock_guard lock(mutex_);
    events_.clear();
    FileWriter::deleteFile(file());
}

}

/*
 * Finds a reminder by name or id through the registered manager, then has it sent or cancelled.
 * One template per task serves both kinds of key, and without a manager or a matching reminder
 * nothing happens.
 */
#include "core/ports/Reminders.h"

#include "core/ports/INotificationManager.h"
#include "core/registry/ComponentProvider.h"

namespace game {

namespace {

template<class Key> void planOne(const Key& key, int64_t delay, std::optional<int64_t> latest) {
    auto manager = D::i<INotificationManager>();
    auto reminder = manager ? manager->getNotification(key) : nullptr;
    if (!reminder) return;
    // Both times must be set before the sending, which is given only the id.
    reminder->delay = delay;
    // Written even when empty, so that no limit from an earlier plan stays.
    reminder->latest = latest;
    manager->sendNotification(reminder->id);
}

template<class Key> void cancelOne(const Key& key) {
    auto manager = D::i<INotificationManager>();
    if (auto reminder = manager ? manager->getNotification(key) : nullptr)
        manager->cancelNotification(reminder->id);
}

}

void Reminders::plan(const std::string& name, int64_t delay, std::optional<int64_t> latest) {
    planOne(name, delay, latest);
}
void Reminders::plan(int id, int64_t delay) { planOne(id, delay, {}); }
void Reminders::cancel(const std::string& name) { cancelOne(name); }
void Reminders::cancel(int id) { cancelOne(id); }
void Reminders::end() {
    if (auto manager = D::i<INotificationManager>()) manager->end();
}

}

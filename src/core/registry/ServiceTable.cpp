/*
 * Answers a look-up by the exact type, else by a cast over the registered entries, and remembers
 * those cast answers until the entries change.
 */
#include "core/registry/ServiceTable.h"

namespace game {

void ServiceTable::set(const Type& type, Entry entry) {
    answers_.clear();
    std::swap(entries_[&type], entry); // the old service ends here, after the change
}

const ServiceTable::Entry& ServiceTable::find(const Type& type, Cast cast) {
    if (auto exact = entries_.find(&type); exact != entries_.end()) return exact->second;
    // An empty answer goes in first, so a miss is remembered too and isn't searched for again.
    auto [answer, isNew] = answers_.try_emplace(&type);
    if (!isNew) return answer->second;
    for (auto& [registered, entry] : entries_) {
        if (auto target = cast(entry)) {
            answer->second = {*target, entry.life, nullptr};
            break;
        }
    }
    return answer->second;
}

void ServiceTable::clear() {
    answers_.clear();
    // The table is emptied before the services end, so none of them can be found in it meanwhile.
    auto entries = std::exchange(entries_, {});
    while (!entries.empty())
        entries.erase(std::prev(entries.end())); // those that came later may use the others
}

}

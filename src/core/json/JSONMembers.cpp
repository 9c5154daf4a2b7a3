/*
 * Keeps members in a list in order of adding and, once there are many, a hash table of places in
 * that list. The table uses open addressing: a look-up starts at the hash and steps on until it
 * meets the key or a free slot. Each change of the list has to be carried over to the table.
 */
#include "core/json/JSONMembers.h"

#include <random>

namespace game {

namespace {

constexpr size_t fewMembers = 12; // so many are searched one by one

// Folds both halves of the 128-bit product, so the high bits count too.
uint64_t mix(uint64_t a, uint64_t b) {
    auto product = static_cast<unsigned __int128>(a) * b;
    return uint64_t(product) ^ uint64_t(product >> 64);
}

uint64_t randomSeed() {
    std::random_device device;
    return uint64_t(device()) << 32 | device();
}

}

uint32_t JSONKey::hashOf(std::string_view text) {
    // Drawn once per run, so hashes mustn't be stored. The factor is made odd and thereby can't be
    // 0, which would wipe out every hash.
    static const uint64_t seed = randomSeed(), factor = randomSeed() | 1;
    uint64_t hash = seed ^ text.size();
    while (!text.empty()) {
        // A last part under 8 bytes is filled with zeros; the size in the starting value tells
        // such texts apart. 11 bytes are taken as 8 and 3.
        uint64_t part = 0;
        size_t length = std::min(text.size(), sizeof part);
        std::memcpy(&part, text.data(), length);
        hash = mix(hash ^ part, factor);
        text.remove_prefix(length);
    }
    return uint32_t(hash ^ hash >> 32);
}

int JSONMembers::find(std::string_view key) const {
    // Without a table no hash is needed.
    if (!table_) {
        for (size_t i = 0; i < list_.size(); i++)
            if (list_[i].key->text == key) return int(i);
        return -1;
    }
    return find(key, JSONKey::hashOf(key));
}

int JSONMembers::find(std::string_view text, uint32_t hash) const {
    auto isEqual = [&](int place) {
        const JSONKey& key = *list_[place].key;
        if (key.hash != hash || key.text.size() != text.size()) return false;
        return key.text.data() == text.data() || key.text == text;
    };
    if (!table_) {
        for (size_t i = 0; i < list_.size(); i++)
            if (isEqual(int(i))) return int(i);
        return -1;
    }
    // Ends because at least half of the slots are free. The mask wraps the slot around, which
    // needs a power of two as the size.
    for (size_t slot = hash;; slot++) {
        int place = (*table_)[slot & (table_->size() - 1)];
        if (place < 0 || isEqual(place)) return place;
    }
}

void JSONMembers::add(JSONKeyRef key, JSONNode value) {
    list_.push_back({std::move(key), std::move(value)});
    // The 13th member builds a table of 64 slots (13 * 4 = 52, rounded up). The 33rd would fill
    // more than half, so it is rebuilt with 256.
    if (table_ ? list_.size() * 2 > table_->size() : list_.size() > fewMembers)
        buildTable(std::bit_ceil(list_.size() * 4));
    else if (table_)
        enter(int(list_.size()) - 1);
}

void JSONMembers::removeAt(int place) {
    list_.erase(list_.begin() + place);
    // All places after the removed one have shifted, so the table is filled anew at its old size.
    if (table_) buildTable(table_->size());
}

void JSONMembers::buildTable(size_t size) {
    table_ = std::make_unique<std::vector<int>>(size, -1);
    for (size_t i = 0; i < list_.size(); i++) enter(int(i));
}

// Takes the first free slot without comparing keys, so the key mustn't be in the table yet.
void JSONMembers::enter(int place) {
    size_t slot = list_[place].key->hash;
    while ((*table_)[slot & (table_->size() - 1)] >= 0) slot++;
    (*table_)[slot & (table_->size() - 1)] = place;
}

}

// A map that is walked in order of insertion; a replaced entry keeps its place. References to entries stay
// valid until the entry is erased.
#pragma once

namespace engine {

// Keeps the entries in a linked list, which gives the order, and a hash index from each key to its
// list iterator, which gives quick lookup. List iterators stay valid while other entries come and
// go, so the index never needs repair. Every change must touch both, so that each entry has
// exactly one place.
template<class K, class V> class OrderedMap {
    using Entries = std::list<std::pair<const K, V>>;

public:
    using key_type = K;
    using mapped_type = V;
    using value_type = std::pair<const K, V>;
    using iterator = typename Entries::iterator;
    using const_iterator = typename Entries::const_iterator;

    OrderedMap() = default;
    OrderedMap(std::initializer_list<value_type> entries) {
        // A repeated key keeps its first place and takes the last value: a=1, b=2, a=3 gives a=3,
        // b=2.
        for (auto& [key, value] : entries) (*this)[key] = value;
    }
    OrderedMap(const OrderedMap& other) : entries_(other.entries_) {
        // The other map's iterators point into its own list, so the index is built anew.
        for (auto i = begin(); i != end(); ++i) places_.emplace(i->first, i);
    }
    // Swaps with the fresh, empty members, so the source is left empty.
    OrderedMap(OrderedMap&& other) noexcept { swap(other); }
    // Taken by value: the copy or move is done before anything changes here, which also makes
    // self-assignment harmless.
    OrderedMap& operator=(OrderedMap other) noexcept {
        swap(other);
        return *this;
    }
    void swap(OrderedMap& other) noexcept {
        // Swapping lists moves no entries, so the swapped iterators still fit.
        entries_.swap(other.entries_);
        places_.swap(other.places_);
    }

    // A missing key is added with a default-made value, so reading this way can grow the map.
    V& operator[](const K& key) { return emplace(key).first->second; }

    // Adds an entry made from `args` if the key is new; the second result tells.
    template<class... Args> std::pair<iterator, bool> emplace(const K& key, Args&&... args) {
        // For a known key `args` stay unused and the old value is kept.
        if (auto old = find(key); old != end()) return {old, false};
        // Key and value are built in place, so V needs no copy or move.
        entries_.emplace_back(std::piecewise_construct, std::forward_as_tuple(key),
                              std::forward_as_tuple(std::forward<Args>(args)...));
        auto added = std::prev(end());
        places_.emplace(key, added);
        return {added, true};
    }

    // Throws std::out_of_range for a missing key.
    V& at(const K& key) { return places_.at(key)->second; }
    const V& at(const K& key) const { return places_.at(key)->second; }
    bool contains(const K& key) const { return places_.contains(key); }
    iterator find(const K& key) {
        auto place = places_.find(key);
        return place == places_.end() ? end() : place->second;
    }
    const_iterator find(const K& key) const { return const_cast<OrderedMap*>(this)->find(key); }

    bool erase(const K& key) {
        auto place = places_.find(key);
        if (place == places_.end()) return false;
        auto entry = place->second;
        places_.erase(place);
        entries_.erase(entry); // last: the key may be the entry's own
        return true;
    }
    iterator erase(const_iterator entry) {
        // The index goes first, since the key is read from the entry itself. `entry` must not be
        // end().
        places_.erase(entry->first);
        return entries_.erase(entry);
    }
    void clear() {
        places_.clear();
        entries_.clear();
    }

    size_t size() const { return entries_.size(); }
    bool empty() const { return entries_.empty(); }
    iterator begin() { return entries_.begin(); }
    iterator end() { return entries_.end(); }
    const_iterator begin() const { return entries_.begin(); }
    const_iterator end() const { return entries_.end(); }

    // Order counts: the same entries added in another order are not equal.
    friend bool operator==(const OrderedMap& a, const OrderedMap& b) { return a.entries_ == b.entries_; }

private:
    Entries entries_;
    std::unordered_map<K, iterator> places_;
};

}

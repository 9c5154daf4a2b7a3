// A list for hot paths: clearing keeps its memory, and it grows by doubling, from 32 items on.
//
// Places outside the list are harmless: Insert appends there, removeAt does nothing.
#pragma once

#include "core/game.h"

namespace game {

template<class T> class BetterList {
public:
    int size() const { return int(items_.size()); }
    int capacity() const { return int(items_.capacity()); }
    auto begin() { return items_.begin(); }
    auto end() { return items_.end(); }
    T& operator[](int index) { return items_[index]; }

    void allocateMore() { items_.reserve(std::max<size_t>(items_.capacity() * 2, 32)); }
    void add(T item) { insert(size(), std::move(item)); }
    void insert(int index, T item) {
        if (items_.size() == items_.capacity()) allocateMore();
        items_.insert(isInside(index) ? items_.begin() + index : items_.end(), std::move(item));
    }

    int indexOf(const T& item) const { // -1: none
        auto found = std::ranges::find(items_, item);
        return found == items_.end() ? -1 : int(found - items_.begin());
    }
    bool contains(const T& item) const { return indexOf(item) >= 0; }

    bool remove(const T& item) { // the first equal one
        int index = indexOf(item);
        removeAt(index);
        return index >= 0;
    }
    void removeAt(int index) {
        if (isInside(index)) items_.erase(items_.begin() + index);
    }
    T pop() { // a default one when the list is empty
        if (items_.empty()) return T();
        T last = std::move(items_.back());
        items_.pop_back();
        return last;
    }

    void clear() { items_.clear(); }
    void release() { items_ = {}; } // gives the memory back, too
    void trim() { items_.shrink_to_fit(); }
    std::vector<T>& toArray() { // the list's own memory, trimmed
        trim();
        return items_;
    }

    // compare(a, b) is above 0 when a belongs after b; equal items keep their order.
    template<class Compare> void sort(const Compare& compare) {
        std::ranges::stable_sort(items_, [&](const T& a, const T& b) { return compare(a, b) < 0; });
    }

private:
    bool isInside(int index) const { return index >= 0 && index < size(); }

    std::vector<T> items_;
};

}

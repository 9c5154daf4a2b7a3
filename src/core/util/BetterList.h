// A list for hot paths: clearing keeps its memory, and it grows by doubling, from 32 items on.
//
// Places outside the list are harmless: Insert appends there, RemoveAt does nothing.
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

    void AllocateMore() { items_.reserve(std::max<size_t>(items_.capacity() * 2, 32)); }
    void Add(T item) { Insert(size(), std::move(item)); }
    void Insert(int index, T item) {
        if (items_.size() == items_.capacity()) AllocateMore();
        items_.insert(isInside(index) ? items_.begin() + index : items_.end(), std::move(item));
    }

    int IndexOf(const T& item) const { // -1: none
        auto found = std::ranges::find(items_, item);
        return found == items_.end() ? -1 : int(found - items_.begin());
    }
    bool Contains(const T& item) const { return IndexOf(item) >= 0; }

    bool Remove(const T& item) { // the first equal one
        int index = IndexOf(item);
        RemoveAt(index);
        return index >= 0;
    }
    void RemoveAt(int index) {
        if (isInside(index)) items_.erase(items_.begin() + index);
    }
    T Pop() { // a default one when the list is empty
        if (items_.empty()) return T();
        T last = std::move(items_.back());
        items_.pop_back();
        return last;
    }

    void Clear() { items_.clear(); }
    void Release() { items_ = {}; } // gives the memory back, too
    void Trim() { items_.shrink_to_fit(); }
    std::vector<T>& ToArray() { // the list's own memory, trimmed
        Trim();
        return items_;
    }

    // compare(a, b) is above 0 when a belongs after b; equal items keep their order.
    template<class Compare> void Sort(const Compare& compare) {
        std::ranges::stable_sort(items_, [&](const T& a, const T& b) { return compare(a, b) < 0; });
    }

private:
    bool isInside(int index) const { return index >= 0 && index < size(); }

    std::vector<T> items_;
};

}

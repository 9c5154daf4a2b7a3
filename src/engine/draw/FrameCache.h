// Keeps what is costly to make. While it takes more bytes than its budget, what was unused for longest goes, a part of it in
// each frame, so that none takes long.
#pragma once

namespace engine {

template<class Key, class Value> class FrameCache {
public:
    explicit FrameCache(size_t budget) : budget_(budget) {}

    Value* find(const Key& key) { // null when it isn't there
        auto found = entries_.find(key);
        return found == entries_.end() ? nullptr : &used(found->second);
    }
    // Made when it is new. Stays where it is until the end of the frame.
    Value& use(const Key& key) {
        auto [found, isNew] = entries_.try_emplace(key);
        if (isNew) {
            found->second.place = order_.insert(order_.end(), &found->first);
            charge(key, sizeof(Entry) + sizeof(Key));
        }
        return used(found->second);
    }
    // Tells that the value has grown.
    void charge(const Key& key, size_t bytes) {
        entries_.find(key)->second.bytes += bytes;
        bytes_ += bytes;
    }
    void endFrame() {
        size_t goal = std::max(budget_, bytes_ - std::min(bytes_, budget_ / 16));
        while (bytes_ > goal) {
            auto oldest = entries_.find(*order_.front());
            if (oldest->second.frame == frame_) break;
            bytes_ -= oldest->second.bytes;
            order_.pop_front();
            entries_.erase(oldest);
        }
        frame_++;
    }

private:
    struct Hash {
        size_t operator()(const Key& key) const { return key.hash(); }
    };
    struct Entry {
        Value value{};
        size_t bytes = 0;
        uint64_t frame = 0; // that used it last
        std::list<const Key*>::iterator place;
    };
    Value& used(Entry& entry) {
        if (std::exchange(entry.frame, frame_) != frame_) order_.splice(order_.end(), order_, entry.place);
        return entry.value;
    }

    std::unordered_map<Key, Entry, Hash> entries_;
    std::list<const Key*> order_; // of their last use
    const size_t budget_;
    size_t bytes_ = 0;
    uint64_t frame_ = 1;
};

}

// Keeps what is costly to make. While it takes more bytes than its budget, what the last frame didn't use goes, a part of
// it in each frame, so that none takes long.
#pragma once

namespace engine {

template<class Key, class Value> class FrameCache {
public:
    explicit FrameCache(size_t budget) : budget_(budget) {}

    Value* find(const Key& key) { // null when it isn't there
        auto found = entries_.find(key);
        if (found == entries_.end()) return nullptr;
        found->second.frame = frame_;
        return &found->second.value;
    }
    // Made when it is new. Stays where it is until the end of the frame.
    Value& use(const Key& key) {
        auto [found, isNew] = entries_.try_emplace(key);
        if (isNew) charge(key, sizeof(Entry) + sizeof(Key));
        found->second.frame = frame_;
        return found->second.value;
    }
    // Tells that the value has grown.
    void charge(const Key& key, size_t bytes) {
        entries_.find(key)->second.bytes += bytes;
        bytes_ += bytes;
    }
    void endFrame() {
        size_t goal = std::max(budget_, bytes_ - std::min(bytes_, budget_ / 16));
        for (size_t i = entries_.bucket_count(); i > 0 && bytes_ > goal; i--) {
            bucket_ = (bucket_ + 1) % entries_.bucket_count();
            for (auto item = entries_.begin(bucket_); item != entries_.end(bucket_);) {
                auto& [key, entry] = *item++;
                if (entry.frame == frame_) continue;
                bytes_ -= entry.bytes;
                entries_.erase(Key(key));
            }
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
        uint64_t frame = 0;
    };
    std::unordered_map<Key, Entry, Hash> entries_;
    const size_t budget_;
    size_t bytes_ = 0, bucket_ = 0; // where it was tidied last
    uint64_t frame_ = 0;
};

}

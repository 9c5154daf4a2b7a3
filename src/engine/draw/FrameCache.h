#pragma once

namespace engine {

// Keeps what is costly to make. When it takes more bytes than its budget, all goes that the last frame didn't use.
template<class Key, class Value> class FrameCache {
public:
    explicit FrameCache(size_t budget) : budget_(budget) {}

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
        if (bytes_ > budget_)
            std::erase_if(entries_, [this](const auto& item) {
                if (item.second.frame == frame_) return false;
                bytes_ -= item.second.bytes;
                return true;
            });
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
    size_t bytes_ = 0;
    uint64_t frame_ = 0;
};

}

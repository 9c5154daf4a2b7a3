// Content that a test writes itself, packed as the game's own is.
//
//   PackedContent content{{"bundles/books/tale.txt", "Once upon a time"}};
//   TestGame game(content.pack());
#pragma once

#include "engine/base/Options.h"

#include <filesystem>

namespace game {

class PackedContent {
public:
    using Files = std::initializer_list<std::pair<std::string, std::string>>;
    PackedContent(Files files);
    ~PackedContent();
    PackedContent(const PackedContent&) = delete;

    void write(const std::string& file, std::string_view text) const;
    engine::Options pack() const;

    const std::filesystem::path folder;                     // for the test's own files, too
    const std::filesystem::path packed = folder / "packed"; // what the game gets
};

}

/*
 * Opens a pack file and fetches its assets by number. The constructor reads the head, which says
 * where the list lies, and then the list; the names in assets_ are views into list_, which must
 * therefore stay unchanged. find turns a path into numbers, with which fields and bytes get their
 * blocks through read, where range and sum are checked. pread takes its own offset, so readers
 * share the handle without moving a common file position.
 */
#include "engine/assets/Pack.h"

#include "engine/assets/ByteReader.h"
#include "engine/assets/Compression.h"
#include "engine/base/Text.h"

#include <fcntl.h>
#include <unistd.h>

namespace engine {

namespace {

constexpr std::string_view pictures[] = {"png", "svg", "jpg", "jpeg", "tga"};

std::string_view ending(std::string_view path) {
    // Whichever comes last decides: "a.b/c" has no ending, "a/c.PNG" has "PNG", in its own letter
    // case.
    size_t dot = path.find_last_of("./");
    return dot == path.npos || path[dot] == '/' ? "" : path.substr(dot + 1);
}

bool isPicture(std::string_view ending) {
    return std::find(std::begin(pictures), std::end(pictures), ending) != std::end(pictures);
}

Pack::Block readBlock(ByteReader& in) {
    Pack::Block block;
    block.at = in.size();
    block.size = in.size();
    block.sum = in.size();
    return block;
}

}

Pack::Pack(const std::string& file, uint64_t offset) : file_(file), offset_(offset) {
    handle_ = ::open(file.c_str(), O_RDONLY | O_CLOEXEC);
    if (handle_ < 0) throw Error(file + ": " + Text::error({errno, std::generic_category()}));
    // A constructor that throws gets no destructor call, so the handle has to be closed here.
    try {
        off_t end = ::lseek(handle_, 0, SEEK_END);
        // Counted from offset, as are the places in blocks. A failed lseek or an offset beyond the
        // end gives 0 and not a wrapped, huge number.
        size_ = end > 0 && uint64_t(end) > offset ? uint64_t(end) - offset : 0;
        readList();
    } catch (...) {
        ::close(handle_);
        throw;
    }
}

Pack::~Pack() { ::close(handle_); }

void Pack::readList() {
    uint8_t head[headSize];
    if (::pread(handle_, head, headSize, off_t(offset_)) != headSize ||
        std::memcmp(head, mark.data(), mark.size()))
        throw DamagedData(file_ + " is no bundle of this version");
    Block list;
    // Copied just as PackWriter::finish writes it from memory, so writer and reader must agree on
    // byte order and on the layout of Block.
    std::memcpy(&list, head + mark.size(), sizeof list);
    list_ = read(list);

    ByteReader in(list_);
    name_ = in.text();
    assets_.resize(in.count());
    for (Asset& asset : assets_) {
        asset.path = in.text();
        asset.key = in.text();
        asset.type = in.text();
        asset.fields = readBlock(in);
        asset.bytes = readBlock(in);
    }
}

// The list bears the sums of all blocks.
std::string Pack::hash() const {
    // A second sum over the reversed list gives the other 16 digits.
    Bytes other(list_.rbegin(), list_.rend());
    char text[33];
    std::snprintf(text, sizeof text, "%016llx%016llx", static_cast<unsigned long long>(sum(list_)),
                  static_cast<unsigned long long>(sum(other)));
    return text;
}

std::vector<size_t> Pack::find(std::string_view path) const {
    std::vector<size_t> found;
    std::string wanted = Text::lower(path);
    auto search = [&](std::string_view key, std::string_view wantedEnding) {
        auto isBelow = [](const Asset& asset, std::string_view key) { return asset.key < key; };
        // Relies on the order by key that PackWriter::finish makes; assets with the same key lie
        // side by side.
        for (auto at = std::lower_bound(assets_.begin(), assets_.end(), key, isBelow);
             at != assets_.end() && at->key == key; ++at) {
            std::string has = Text::lower(ending(at->path));
            if (wantedEnding.empty() || has == wantedEnding || (isPicture(has) && isPicture(wantedEnding)))
                found.push_back(size_t(at - assets_.begin()));
        }
    };
    // The whole path is first tried as a key, so that "hero.idle" finds hero.idle.png. Only when
    // that finds nothing does the last part count as an ending: "Hero.JPG" looks for "hero" and
    // accepts hero.png, since both are pictures.
    search(wanted, "");
    if (auto end = ending(wanted); found.empty() && !end.empty())
        search(std::string_view(wanted).substr(0, wanted.size() - end.size() - 1), end);
    return found;
}

std::string Pack::key(std::string_view path) {
    auto end = ending(path);
    return Text::lower(path.substr(0, path.size() - (end.empty() ? 0 : end.size() + 1)));
}

Data Pack::fields(size_t asset) const {
    Bytes bytes = read(assets_.at(asset).fields);
    if (Compression::isPacked(bytes)) bytes = Compression::unpack(bytes); // the small ones aren't
    ByteReader in(bytes);
    return Data::read(in);
}

Bytes Pack::bytes(size_t asset) const {
    const Block& block = assets_.at(asset).bytes;
    return block.size ? Compression::unpack(read(block)) : Bytes();
}

Bytes Pack::read(const Block& block) const {
    // Subtracts, because at + size could overflow: with 100 bytes in all, a block of 20 at 90
    // fails as 20 > 10. This comes before memory is taken for the block.
    if (block.at > size_ || block.size > size_ - block.at) throw DamagedData(file_ + " is cut short");
    Bytes bytes(block.size);
    // pread may return fewer bytes than asked for, so it goes on where it stopped; 0 is the end of
    // the file and -1 an error.
    for (size_t done = 0; done < bytes.size();) {
        auto got =
            ::pread(handle_, bytes.data() + done, bytes.size() - done, off_t(offset_ + block.at + done));
        if (got <= 0) throw DamagedData(file_ + " can't be read");
        done += size_t(got);
    }
    if (sum(bytes) != block.sum) throw DamagedData(file_ + " is damaged");
    return bytes;
}

// Four lanes side by side, as fast as memory. Each step can be undone, so no single change gets lost.
uint64_t Pack::sum(std::span<const uint8_t> bytes) {
    // Multiplying by an odd number can be undone modulo 2^64; an even one would lose bits.
    constexpr uint64_t odd = 0x9e3779b97f4a7c15;
    uint64_t lanes[4] = {1, 2, 3, 4};
    size_t at = 0;
    for (; at + sizeof lanes <= bytes.size(); at += sizeof lanes) {
        uint64_t words[4];
        std::memcpy(words, bytes.data() + at, sizeof words);
        for (int i = 0; i < 4; ++i) lanes[i] = std::rotl((lanes[i] ^ words[i]) * odd, 29);
    }
    // The length goes in first, then the lanes, then the bytes that fill no whole step of 32: 70
    // bytes make two steps and 6 single ones.
    uint64_t sum = bytes.size();
    for (uint64_t lane : lanes) sum = std::rotl((sum ^ lane) * odd, 29);
    for (; at < bytes.size(); ++at) sum = std::rotl((sum ^ bytes[at]) * odd, 29);
    return sum;
}

}

/*
 * Writes a pack into a ".new" file beside the target and renames it at the end. Space for the head
 * is left first; add and copy append blocks and note their places. finish appends the sorted list
 * and only then fills in the head, which needs the list's place. Blocks have to go through put,
 * which keeps at_ in step with the file.
 */
#include "engine/assets/PackWriter.h"

#include "engine/assets/ByteWriter.h"
#include "engine/assets/Compression.h"
#include "engine/base/Error.h"

#include <filesystem>

namespace engine {

namespace {

void putBlock(ByteWriter& out, const Pack::Block& block) {
    out.size(block.at);
    out.size(block.size);
    out.size(block.sum);
}

}

PackWriter::PackWriter(std::string file, std::string name) : file_(std::move(file)), name_(std::move(name)) {
    out_.open(file_ + ".new", std::ios::binary);
    out_.write(std::string(Pack::headSize, '\0').data(), Pack::headSize);
    at_ = Pack::headSize;
}

PackWriter::~PackWriter() {
    std::error_code ignored;
    // After finish the name is gone and this does nothing; the error code keeps the destructor
    // from throwing.
    std::filesystem::remove(file_ + ".new", ignored);
}

void PackWriter::add(const PackedAsset& asset) {
    ByteWriter fields;
    asset.fields.write(fields);
    bool isPacked = asset.bytes.empty() || !asset.packed.empty();
    constexpr size_t small = 500;
    Pack::Block block = put(fields.bytes.size() < small ? fields.bytes : Compression::pack(fields.bytes));
    assets_.push_back({asset.path, Pack::key(asset.path), asset.type, block,
                       put(isPacked ? asset.packed : Compression::pack(asset.bytes))});
}

void PackWriter::copy(const Pack& pack, size_t number) {
    auto& asset = pack.assets().at(number);
    // The strings are copied, since the other pack's views end with it.
    assets_.push_back({std::string(asset.path), std::string(asset.key), std::string(asset.type),
                       put(pack.read(asset.fields)), put(pack.read(asset.bytes))});
}

Pack::Block PackWriter::put(std::span<const uint8_t> bytes) {
    out_.write(reinterpret_cast<const char*>(bytes.data()), std::streamsize(bytes.size()));
    // The block gets the old at_: at 40, 10 bytes are noted as starting at 40 and leave at_ at 50.
    return {std::exchange(at_, at_ + bytes.size()), bytes.size(), Pack::sum(bytes)};
}

void PackWriter::finish() {
    // Pack::find needs this order. Assets with equal keys stay as they were added.
    std::stable_sort(assets_.begin(), assets_.end(), [](auto& a, auto& b) { return a.key < b.key; });
    ByteWriter list;
    list.text(name_);
    list.size(assets_.size());
    for (const Asset& asset : assets_) {
        list.text(asset.path);
        list.text(asset.key);
        list.text(asset.type);
        putBlock(list, asset.fields);
        putBlock(list, asset.bytes);
    }
    Pack::Block block = put(list.bytes);
    out_.seekp(0);
    out_.write(Pack::mark.data(), Pack::mark.size());
    out_.write(reinterpret_cast<const char*>(&block), sizeof block);
    out_.close();
    // Closing writes out what was buffered, so failed writes show here, before the rename replaces
    // an older file.
    if (!out_) throw Error("can't write " + file_);
    std::filesystem::rename(file_ + ".new", file_);
}

}

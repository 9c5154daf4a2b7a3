#include "engine/assets/Compression.h"

#include "engine/assets/ByteReader.h"
#include "engine/assets/PictureCompression.h"

#include <zstd.h>

namespace engine {

Bytes Compression::pack(std::span<const uint8_t> bytes) {
    constexpr int level = 9; // higher ones take long and gain little
    Bytes packed(ZSTD_compressBound(bytes.size()));
    size_t size = ZSTD_compress(packed.data(), packed.size(), bytes.data(), bytes.size(), level);
    if (ZSTD_isError(size)) throw Error(ZSTD_getErrorName(size));
    packed.resize(size);
    return packed;
}

bool Compression::isPacked(std::span<const uint8_t> bytes) {
    constexpr uint8_t mark[] = {0x28, 0xb5, 0x2f, 0xfd};
    return bytes.size() > sizeof mark && std::equal(std::begin(mark), std::end(mark), bytes.begin());
}

Bytes Compression::unpack(std::span<const uint8_t> packed) {
    if (PictureCompression::isPacked(packed)) return PictureCompression::unpack(packed);
    constexpr unsigned long long most = 1ull << 28; // a damaged size must not ask for all the memory there is
    auto size =
        ZSTD_getFrameContentSize(packed.data(), packed.size()); // above that, too, when it can't be told
    if (size > most) throw DamagedData("these are no packed bytes");
    Bytes bytes(size);
    if (ZSTD_decompress(bytes.data(), size, packed.data(), packed.size()) != size)
        throw DamagedData("packed bytes are damaged");
    return bytes;
}

}

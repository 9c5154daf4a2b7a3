/*
 * Writes several bundles into one file behind a table of offsets, and takes chosen ones out again.
 * Packing computes the offsets from the header sizes first and then writes the entries in the same
 * order. Unpacking goes to each offset, compares the header with the wanted descriptions and
 * copies the contents to a temporary file, which gets its final name once the CRC matches. Offsets
 * count from the start of the package, and numbers have the byte order of the machine.
 */
#include "app/bundles/AssetBundlePackagePacker.h"

#include "core/util/Crc32.h"
#include "core/util/StringTools.h"
#include "engine/base/Files.h"
#include "engine/base/Text.h"

namespace game {

namespace {

constexpr size_t bufferSize = 81920;

struct AssetBundleHeader {
    std::string assetBundleName;
    int64_t length = 0;
    std::string hash, crc;

    // Must agree with what packBundles writes before the contents, or all later offsets are off. A
    // name of 5, a hash of 32 and a crc of 8 characters give 12 + 8 + 45 = 65 bytes.
    int64_t headerByteCount() const {
        return int64_t(3 * sizeof(int32_t) + sizeof length + assetBundleName.size() + hash.size() +
                       crc.size());
    }
};

class Writer {
public:
    explicit Writer(const std::filesystem::path& path) : out_(path, std::ios::binary) {}
    template<class T> void number(T value) { out_.write(reinterpret_cast<char*>(&value), sizeof value); }
    void text(const std::string& text) {
        number(int32_t(text.size()));
        out_ << text;
    }
    void file(const std::filesystem::path& path) {
        std::ifstream in(path, std::ios::binary);
        // Streaming an empty buffer sets the fail bit of the output, and finish would then throw;
        // so an empty file is skipped.
        if (in.peek() != EOF) out_ << in.rdbuf();
    }
    void finish() {
        // Closing writes out what is still buffered, so a full disk shows here at the latest.
        // Earlier failures are still marked in the stream's state.
        out_.close();
        if (!out_) throw Error("The bundle package can't be written");
    }

private:
    std::ofstream out_;
};

// Believes no number that the file isn't long enough for.
class Reader {
public:
    Reader(const std::filesystem::path& path, uint64_t offset)
        : in_(path, std::ios::binary), offset_(offset) {
        // For a file that can't be opened tellg gives -1, so the size is negative and go(0)
        // throws. An offset behind the end of the file has the same effect.
        in_.seekg(0, std::ios::end);
        size_ = int64_t(in_.tellg()) - int64_t(offset);
        go(0);
    }
    void go(int64_t place) {
        if (place < 0 || place > size_) fail();
        place_ = place;
        in_.seekg(std::streamoff(offset_) + place);
    }
    void read(void* to, int64_t count) {
        // The subtraction can't overflow, whereas place_ + count could with a huge count from a
        // damaged file.
        if (count < 0 || count > size_ - place_ || !in_.read(static_cast<char*>(to), count)) fail();
        place_ += count;
    }
    template<class T> T number() {
        T value;
        read(&value, sizeof value);
        return value;
    }
    std::string text() {
        auto length = number<int32_t>();
        if (length < 0 || length > size_ - place_) fail();
        std::string text(size_t(length), 0);
        read(text.data(), length);
        return text;
    }
    std::vector<int64_t> offsets() {
        auto count = number<int32_t>();
        // Checked before the vector is allocated: with 80 bytes left, at most 10 offsets are
        // believed.
        if (count < 0 || count > (size_ - place_) / int64_t(sizeof(int64_t))) fail();
        std::vector<int64_t> offsets(size_t(count), 0);
        for (auto& one : offsets) one = number<int64_t>();
        return offsets;
    }

private:
    [[noreturn]] static void fail() { throw Error("The bundle package is damaged"); }

    std::ifstream in_;
    uint64_t offset_;
    int64_t size_ = 0, place_ = 0;
};

void check(std::error_code error) {
    if (error) throw std::system_error(error);
}

void writeBundleToFile(const BundleDescr& descr, Reader& in, const std::filesystem::path& folder) {
    auto path = folder / descr.fullName(), beside = path;
    beside += "_tmp";
    GrowingFile file;
    check(file.open(beside, true));
    Crc32 crc;
    Bytes buffer;
    // 100000 bytes take two rounds, of 81920 and 18080. The step subtracts the size that the
    // buffer had in the round just done.
    for (int64_t left = descr.length; left > 0; left -= int64_t(buffer.size())) {
        buffer.resize(size_t(std::min<int64_t>(left, bufferSize)));
        in.read(buffer.data(), int64_t(buffer.size()));
        crc.update(buffer);
        check(file.append(buffer));
    }
    // The contents must be on the disk and the CRC right before the move, so that the final name
    // never stands for half a bundle.
    check(file.sync());
    file.close();
    if (StringTools::byteToHex(crc.getHash()) != descr.crc)
        throw Error("The bundle package has a damaged " + descr.bundleName);
    check(Files::move(beside, path));
}

}

void AssetBundlePackagePacker::packBundles(const std::vector<std::pair<BundleDescr, Path>>& bundles,
                                           const Path& savePath) {
    std::vector<AssetBundleHeader> headers;
    for (auto& [bundle, path] : bundles)
        headers.push_back(
            {bundle.bundleName, int64_t(std::filesystem::file_size(path)), bundle.hash, bundle.crc});
    Writer out(savePath);
    out.number(int32_t(headers.size()));
    // The first entry lies behind the count and the table: with 3 bundles at 4 + 24 = 28.
    auto place = int64_t(sizeof(int32_t) + headers.size() * sizeof(int64_t));
    for (auto& header : headers) {
        out.number(place);
        place += header.headerByteCount() + header.length;
    }
    for (size_t i = 0; i < headers.size(); ++i) {
        out.text(headers[i].assetBundleName);
        out.number(headers[i].length);
        out.text(headers[i].hash);
        out.text(headers[i].crc);
        out.file(bundles[i].second);
    }
    out.finish();
}

void AssetBundlePackagePacker::unpackBundles(const Path& packagePath, const Path& folder,
                                             const std::vector<BundleDescr>& wanted, uint64_t offset) {
    Reader in(packagePath, offset);
    std::set<std::string> found;
    for (int64_t place : in.offsets()) {
        in.go(place);
        AssetBundleHeader header;
        header.assetBundleName = in.text();
        header.length = in.number<int64_t>();
        header.hash = in.text();
        header.crc = in.text();
        auto descr = std::ranges::find(wanted, header.assetBundleName, &BundleDescr::bundleName);
        bool isWanted = descr != wanted.end() && header.hash == descr->hash && header.length == descr->length;
        // A second entry of the same name is passed over. One of another version isn't put into
        // found, so the count at the end gives it away.
        if (!isWanted || !found.insert(descr->bundleName).second) continue;
        writeBundleToFile(*descr, in, folder);
    }
    // Bundles written before this throw stay in the folder. A name may be in wanted just once,
    // since found holds it once.
    if (found.size() != wanted.size()) throw Error("The bundle package isn't that of this version");
}

void AssetBundlePackagePacker::copyBundle(const Path& file, const Path& folder, const BundleDescr& bundle,
                                          uint64_t offset) {
    Reader in(file, offset);
    writeBundleToFile(bundle, in, folder);
}

}

/*
 * Brings the picture at an address as a sprite, from a folder of cached files or else from the
 * web. load runs the steps in order: it decodes the cached file, downloads only if that gave
 * nothing, and stores what it got only once that has decoded, so a page with an error never enters
 * the cache. Reading the cache and decoding happen beside the main thread, while the sprite is
 * made in load itself. The time stamp of a file is the only record of its last use.
 */
#include "net/ImageLoader.h"

#include "core/files/FileUtils.h"
#include "core/files/FileWriter.h"
#include "core/settings/CustomBuildSettings.h"
#include "core/steplets/HardTaskManager.h"
#include "core/util/Digest.h"
#include "engine/base/Awaited.h"
#include "engine/base/Describe.h"
#include "engine/libs/Web.h"

namespace game {

DESCRIBE(ImageLoader) { d.base<Scriptlet>(); }

namespace {

// The first byte is the highest: 01 02 gives 258. The cast keeps bytes from 0x80 up from turning
// negative and filling the upper bits. Beyond the end of the file it reads nothing and gives 0.
int numberAt(std::string_view file, size_t at, size_t size) {
    int number = 0;
    for (char byte : file.substr(std::min(at, file.size()), size)) number = number << 8 | uint8_t(byte);
    return number;
}

// Width and height of a .png or .jpg, as the file's head says; a small file may unfold to a giant picture.
std::pair<int, int> sizeOf(std::string_view file) {
    if (file.starts_with("\x89PNG")) return {numberAt(file, 16, 4), numberAt(file, 20, 4)};
    if (!file.starts_with("\xff\xd8")) return {};
    // Goes from segment to segment. The length follows the two marker bytes and counts itself, so
    // a segment at 2 with length 16 leads to 20. Even a length of 0 moves on by 2, so the loop
    // ends.
    for (size_t at = 2; at + 9 < file.size() && file[at] == '\xff'; at += 2 + numberAt(file, at + 2, 2)) {
        int kind = uint8_t(file[at + 1]);
        // C4, C8 and CC lie among the frame markers but hold no picture size. In a frame the
        // height stands before the width.
        bool isFrame = kind >= 0xc0 && kind <= 0xcf && kind != 0xc4 && kind != 0xc8 && kind != 0xcc;
        if (isFrame) return {numberAt(file, at + 7, 2), numberAt(file, at + 5, 2)};
    }
    return {};
}

using Decoded = std::shared_ptr<Picture>; // null: it is none, or too large

Decoded decode(const std::string& file) {
    auto [width, height] = sizeOf(file);
    // Other kinds of files have the size 0 and end here, before memory is taken for the pixels.
    if (width < 1 || height < 1 || std::max(width, height) > ImageLoader::longestSide) return nullptr;
    auto picture = Picture::fromFile({reinterpret_cast<const uint8_t*>(file.data()), file.size()});
    return picture ? std::make_shared<Picture>(*picture) : nullptr;
}

constexpr const char* filePrefix = "pictureCache_";

// Without the game server's address: that of a server on this machine is another one with each start.
FileUtils::Path fileOf(std::string url) {
    const std::string& server = CustomBuildSettings::instance()->serverUrl();
    if (url.starts_with(server)) url.erase(0, server.size());
    // The digest makes a file name of fixed length from any address; the prefix is how
    // deleteOldest finds these files again.
    return FileUtils::getSandBoxPathToFile(filePrefix + Digest::toHex(Digest::md5(url)));
}

void noteSeen(const FileUtils::Path& file) {
    std::error_code none;
    std::filesystem::last_write_time(file, std::filesystem::file_time_type::clock::now(), none);
}

void deleteOldest(const FileUtils::Path& folder) {
    std::vector<std::pair<std::filesystem::file_time_type, FileUtils::Path>> files;
    std::error_code none;
    for (auto& file : FileUtils::getFiles(folder, {std::string(filePrefix) + "*"}))
        files.emplace_back(std::filesystem::last_write_time(file, none), file);
    // Newest first, so all from mostFiles on are the oldest. A file whose time can't be read gets
    // the earliest one and goes first.
    std::ranges::sort(files, std::greater());
    for (size_t i = ImageLoader::mostFiles; i < files.size(); i++) FileUtils::safeDelete(files[i].second);
}

// Beside the main thread. The picture is the routine's value.
Steplet decodeLater(std::function<std::string()> getFile) {
    Awaited<Decoded> picture;
    HardTaskManager::runHardTask([getFile] { return decode(getFile()); }, picture);
    co_yield picture;
    // The second yield only leaves the result where load picks it up with current().
    co_yield *picture;
}

}

Steplet ImageLoader::load(std::string url, Action<Ref<Sprite>> done, int width, int height) {
    auto file = fileOf(url);
    // A missing file reads as an empty string, which decodes to null and so leads to the download.
    Steplet decoding = decodeLater([file] { return FileWriter::read(file).value_or(""); });
    co_yield decoding;
    Decoded picture = decoding.current().as<Decoded>();
    if (picture) {
        // Without this, files would age from their download, and pictures in daily use would be
        // deleted.
        noteSeen(file);
    } else {
        WebRequest request = Web::get(url).limit(mostBytes).send();
        co_yield request;
        // A failed request becomes an empty string too, so the one check for null below covers it.
        std::string answer = request.status() == 200 && !request.isConnectionError() ? request.text() : "";
        decoding = decodeLater([answer] { return answer; });
        co_yield decoding;
        picture = decoding.current().as<Decoded>();
        if (picture) {
            FileWriter::write(file, answer);
            deleteOldest(file.parent_path());
        }
    }
    if (!picture) {
        done({});
        co_return;
    }
    // The part is cut from the corner, not scaled: 300 by 100 of a picture of 256 by 256 gives 256
    // by 100. It must be worked out before the picture is moved away.
    Rect part(0, 0, float(std::min(width, picture->width)), float(std::min(height, picture->height)));
    done(Sprite::create(new Texture(std::move(*picture)), part, {0, 0}));
}

}

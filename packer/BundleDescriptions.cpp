/*
 * Collects what the game must know of each bundle file and turns it into the data of the bundle
 * list. Plain bundles are added first; a package is then built from those already added and
 * described in the same way. The entries are written in the order in which they were added.
 */
#include "packer/BundleDescriptions.h"

#include "app/bundles/AssetBundlePackagePacker.h"
#include "core/util/Crc32.h"
#include "core/util/Sha256.h"
#include "core/util/StringTools.h"
#include "engine/assets/Pack.h"

namespace packer {

using engine::Data;
using game::BundleDescr;

namespace {

BundleDescr describe(const std::string& name, const std::filesystem::path& file) {
    // The file is read whole, so the length and both sums are sure to come from the same bytes.
    std::ifstream in(file, std::ios::binary);
    engine::Bytes bytes{std::istreambuf_iterator<char>(in), {}};
    game::Crc32 crc;
    game::Sha256 sum;
    crc.update(bytes);
    sum.update(bytes);
    BundleDescr descr;
    descr.bundleName = name;
    descr.length = int64_t(bytes.size());
    descr.crc = game::StringTools::byteToHex(crc.getHash());
    descr.sha256 = sum.text();
    return descr;
}

}

void BundleDescriptions::add(const std::string& bundle, const std::filesystem::path& file, bool isOnline) {
    BundleDescr descr = describe(bundle, file);
    // A plain bundle brings its own hash inside the pack. A package has none to read, so
    // addPackage takes one from its checksum.
    descr.hash = engine::Pack(file).hash();
    // Set after the hash, so that fullName() sees a complete description. A bundle that isn't
    // online gets no path.
    if (isOnline) descr.serverUrlPath = descr.fullName();
    bundles_.push_back(descr);
}

void BundleDescriptions::addPackage(const std::string& name, const std::vector<std::string>& packed,
                                    const std::filesystem::path& folder) {
    std::vector<std::pair<BundleDescr, std::filesystem::path>> content;
    // The content follows the order in which bundles were added, not the order of the names in
    // `packed`. Their files must already lie in the folder under their server paths.
    for (auto& descr : bundles_)
        if (std::ranges::find(packed, descr.bundleName) != packed.end())
            content.emplace_back(descr, folder / descr.serverUrlPath);
    // The package is written under its plain name first, because its final name is asked for only
    // once its hash is known. The rename at the end brings the file to the place that the
    // description gives.
    auto file = folder / name;
    game::AssetBundlePackagePacker::packBundles(content, file);
    BundleDescr descr = describe(name, file);
    descr.hash = descr.sha256.substr(0, 32);
    descr.serverUrlPath = descr.fullName();
    descr.packedBundles = packed;
    std::filesystem::rename(file, folder / descr.serverUrlPath);
    bundles_.push_back(descr);
}

Data BundleDescriptions::data() const {
    Data list = Data::List();
    for (auto& bundle : bundles_) {
        Data packed = Data::List();
        for (auto& name : bundle.packedBundles) packed.add(name);
        list.add(Data::Map{{"bundleName", bundle.bundleName},
                           {"hash", bundle.hash},
                           {"serverUrlPath", bundle.serverUrlPath},
                           {"length", bundle.length},
                           {"crc", bundle.crc},
                           {"sha256", bundle.sha256},
                           {"packedBundles", packed}});
    }
    return Data::Map{{"bundlesSources", Data::Map{{"bundles", list}}}};
}

}

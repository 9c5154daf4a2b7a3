/*
 * Keeps what is known of each packed file between runs and tells whether it still holds.
 * Memory::write turns the records into nested Data and then bytes, and Memory::read goes the same
 * way back. Many values are found by their position in a list, so the two have to change together,
 * and the version with them.
 */
#include "packer/Memory.h"

#include "engine/assets/ByteReader.h"
#include "engine/assets/ByteWriter.h"

namespace packer {

namespace {

constexpr int version = 15; // to be raised when files are to be packed in another way than before

Data write(const std::map<std::string, uint64_t>& sums) {
    Data data = Data::Map();
    for (auto& [name, sum] : sums) data.add(name, sum);
    return data;
}

std::map<std::string, uint64_t> readSums(const Data& data) {
    std::map<std::string, uint64_t> sums;
    for (auto& [name, sum] : data.map()) sums[name] = uint64_t(sum.whole());
    return sums;
}

template<class Texts> Data write(const Texts& texts) {
    Data data = Data::List();
    for (const std::string& text : texts) data.add(text);
    return data;
}

}

// One changed stamp or type sum is enough to make the record stale.
bool Record::isFresh(const Files& files) const {
    return std::ranges::all_of(uses, [&](auto& use) { return files.stamp(use.first) == use.second; }) &&
           std::ranges::all_of(types, [](auto& type) { return Work::typeSum(type.first) == type.second; });
}

Memory Memory::read(const std::string& file) {
    Memory memory;
    std::ifstream in(file, std::ios::binary);
    Bytes bytes{std::istreambuf_iterator<char>(in), {}};
    Data data;
    try {
        engine::ByteReader reader(bytes);
        data = Data::read(reader);
    } catch (const engine::DamagedData&) {
        // Damaged data isn't an error for the caller: the memory is just empty, as if no file had
        // been packed yet.
        return memory;
    }
    // Checked before any record is read, as another version may have laid them out differently.
    if (data["version"].whole() != version) return memory;
    for (auto& [file, record] : data["records"].map()) {
        Record& to = memory.records[file];
        to.bundle = record["bundle"].text();
        to.uses = readSums(record["uses"]);
        to.types = readSums(record["types"]);
        for (const Data& item : record["items"].list()) {
            // The bundle comes from the record, since it isn't stored with each item. Of the place
            // only the file was kept, so its line is lost. The parts start empty and are filled by
            // the next line.
            to.items.push_back({to.bundle, item[0].text(), item[1].text(), {}, Place(item[2].text())});
            for (const Data& part : item[3].list()) to.items.back().parts.push_back(part.text());
        }
        for (const Data& link : record["links"].list())
            to.links.push_back({link[0].text(), link[1].text(), link[2].text()});
        for (const Data& name : record["names"].list()) to.names.emplace(name[0].text(), name[1].text());
        for (const Data& name : record["databases"].list()) to.databases.insert(name.text());
    }
    return memory;
}

void Memory::write(const std::string& file) const {
    Data all = Data::Map{{"version", version}};
    // A reference into `all`: what is added to `to` below is written with it.
    Data& to = all.add("records", Data::Map());
    for (auto& [name, record] : records) {
        Data items = Data::List(), links = Data::List(), names = Data::List();
        for (auto& item : record.items)
            items.add(Data::List{item.path, item.type, item.place.file(), packer::write(item.parts)});
        for (auto& link : record.links) links.add(Data::List{link.path, link.wanted, link.found});
        for (auto& [list, named] : record.names) names.add(Data::List{list, named});
        to.add(name, Data::Map{{"bundle", record.bundle},
                               {"uses", packer::write(record.uses)},
                               {"types", packer::write(record.types)},
                               {"items", items},
                               {"links", links},
                               {"names", names},
                               {"databases", packer::write(record.databases)}});
    }
    engine::ByteWriter out;
    // The bytes are complete before the file is opened. It is binary, as text mode would change
    // line ends on some platforms.
    all.write(out);
    std::ofstream(file, std::ios::binary)
        .write(reinterpret_cast<const char*>(out.bytes.data()), std::streamsize(out.bytes.size()));
}

}

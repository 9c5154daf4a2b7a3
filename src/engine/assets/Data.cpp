/*
 * Reads values out of the tree with a fallback for other kinds, and turns the tree into bytes and
 * back. write() and read() call themselves for lists and maps: a kind byte comes first, then the
 * content, with a count before the members. The two must agree on the kinds and their order of
 * parts.
 */
#include "engine/assets/Data.h"

#include "engine/assets/ByteReader.h"
#include "engine/assets/ByteWriter.h"

namespace engine {

namespace {

// These numbers stand in the packed bytes, so a new kind belongs at the end; moving one makes
// existing data unreadable. List and Map share their names with the types in Data, hence engine::
// further down.
enum Kind : uint8_t { Nothing, False, True, Whole, Number, Text, Link, List, Map };

// Limits how far read() calls itself, since damaged data could otherwise use up the stack.
constexpr int deepest = 200;
const Data nothing;

}

int64_t Data::whole() const {
    if (auto* whole = std::get_if<int64_t>(&value_)) return *whole;
    double value = number();
    // Cuts off the fraction: 2.9 gives 2, -2.9 gives -2. Casting a value beyond the range would be
    // undefined, so it gives 0, as does NaN, for which the comparison is false.
    return std::abs(value) < 0x1p63 ? int64_t(value) : 0;
}

double Data::number() const {
    if (auto* whole = std::get_if<int64_t>(&value_)) return double(*whole);
    return is<double>() ? std::get<double>(value_) : 0;
}

const Data& Data::operator[](std::string_view key) const {
    // Goes through the pairs in order; of equal keys the first counts, as add() doesn't look for
    // duplicates.
    for (auto& [name, value] : map())
        if (name == key) return value;
    return nothing;
}

const Data& Data::operator[](size_t place) const { return place < list().size() ? list()[place] : nothing; }

Data& Data::add(std::string key, Data value) {
    // A value of another kind is dropped here. The returned reference holds until the next add()
    // to the same map, which may move its members.
    if (!is<Map>()) value_ = Map();
    return std::get<Map>(value_).emplace_back(std::move(key), std::move(value)).second;
}

Data& Data::add(Data value) {
    if (!is<List>()) value_ = List();
    return std::get<List>(value_).emplace_back(std::move(value));
}

// The links are passed as they lie in the tree, so the visitor can change them in place. It must
// not add to or remove from the lists and maps being walked.
void Data::eachLink(const std::function<void(AssetLink&)>& visit) {
    if (auto* link = std::get_if<AssetLink>(&value_)) visit(*link);
    if (auto* list = std::get_if<List>(&value_))
        for (Data& value : *list) value.eachLink(visit);
    if (auto* map = std::get_if<Map>(&value_))
        for (auto& [key, value] : *map) value.eachLink(visit);
}

void Data::write(ByteWriter& out) const {
    if (auto* flag = std::get_if<bool>(&value_)) {
        // A flag needs no content, its kind byte says it all.
        out.byte(*flag ? True : False);
    } else if (auto* whole = std::get_if<int64_t>(&value_)) {
        out.byte(Whole);
        out.whole(*whole);
    } else if (auto* number = std::get_if<double>(&value_)) {
        out.byte(Number);
        out.number(*number);
    } else if (is<std::string>()) {
        out.byte(Text);
        out.text(text());
    } else if (is<AssetLink>()) {
        out.byte(Link);
        out.text(link().path);
    } else if (is<List>()) {
        // The list of 1 and 2 becomes 7 2 3 2 3 4: kind, count, then a kind and a doubled value
        // for each number.
        out.byte(engine::List);
        out.size(list().size());
        for (const Data& value : list()) value.write(out);
    } else if (is<Map>()) {
        out.byte(engine::Map);
        out.size(map().size());
        for (auto& [key, value] : map()) {
            out.text(key);
            value.write(out);
        }
    } else {
        out.byte(Nothing);
    }
}

Data Data::read(ByteReader& in) { return read(in, 0); }

Data Data::read(ByteReader& in, int depth) {
    if (depth > deepest) throw DamagedData("the data is nested too deep");
    switch (in.byte()) {
    case Nothing:
        return {};
    case False:
        return false;
    case True:
        return true;
    case Whole:
        return in.whole();
    case Number:
        return in.number();
    case Text:
        return std::string(in.text());
    case Link:
        return AssetLink{std::string(in.text())};
    case engine::List: {
        List list;
        // count() refuses more members than there are bytes left, which keeps a damaged count from
        // filling the memory.
        for (size_t left = in.count(); left; --left) list.push_back(read(in, depth + 1));
        return list;
    }
    case engine::Map: {
        Map map;
        for (size_t left = in.count(); left; --left) {
            // Read in a statement of its own: within one call the order of arguments isn't fixed,
            // and the value could be read before its key.
            std::string key(in.text());
            map.emplace_back(std::move(key), read(in, depth + 1));
        }
        return map;
    }
    default:
        throw DamagedData("the data has an unknown kind of value");
    }
}

}

// A small tree of values: what the packer hands to the game. Maps keep their order and are meant to be short.
//
// Asking never fails: another kind, a missing key or place gives nothing, and nothing is empty, 0 and false. So data
// of another version can be read as far as it goes.
#pragma once

#include "engine/base/Bytes.h"

namespace engine {

class ByteReader;
class ByteWriter;

// Leads to another asset: its path in the same bundle, or bundle:path.
struct AssetLink {
    std::string path;
    // Without a bundle's name: the same one.
    std::pair<std::string_view, std::string_view> parts() const {
        size_t colon = path.find(':');
        std::string_view all = path;
        return colon == all.npos ? std::pair("", all)
                                 : std::pair(all.substr(0, colon), all.substr(colon + 1));
    }
    friend bool operator==(const AssetLink&, const AssetLink&) = default;
};

class Data {
public:
    using List = std::vector<Data>;
    using Map = std::vector<std::pair<std::string, Data>>;

    Data() = default;
    Data(std::same_as<bool> auto value) : value_(value) {}
    template<std::integral T>
    requires(!std::same_as<T, bool>) Data(T value) : value_(int64_t(value)) {}
    Data(double value) : value_(value) {}
    Data(const char* value) : value_(std::string(value)) {}
    Data(std::string value) : value_(std::move(value)) {}
    Data(AssetLink value) : value_(std::move(value)) {}
    Data(List value) : value_(std::move(value)) {}
    Data(Map value) : value_(std::move(value)) {}

    explicit operator bool() const { return value_.index() != 0; } // is there anything?
    template<class T> bool is() const { return std::holds_alternative<T>(value_); }
    bool isNumber() const { return is<int64_t>() || is<double>(); }

    bool flag() const { return is<bool>() && std::get<bool>(value_); }
    int64_t whole() const;
    double number() const;
    const std::string& text() const { return get<std::string>(); }
    const AssetLink& link() const { return get<AssetLink>(); }
    const List& list() const { return get<List>(); }
    const Map& map() const { return get<Map>(); }
    const Data& operator[](std::string_view key) const;
    const Data& operator[](size_t place) const;

    // Turns into a map or list if it is none yet.
    Data& add(std::string key, Data value); // gives the value in its new place
    Data& add(Data value);

    // Visits all links in the tree.
    void eachLink(const std::function<void(AssetLink&)>& visit);

    void write(ByteWriter&) const;
    static Data read(ByteReader&); // throws DamagedData

    friend bool operator==(const Data&, const Data&) = default;

private:
    template<class T> const T& get() const {
        static const T nothing;
        auto* found = std::get_if<T>(&value_);
        return found ? *found : nothing;
    }
    static Data read(ByteReader&, int depth);

    std::variant<std::monostate, bool, int64_t, double, std::string, AssetLink, List, Map> value_;
};

}

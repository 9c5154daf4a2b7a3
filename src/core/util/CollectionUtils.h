// What the standard algorithms lack for lists of values and of shared models.
#pragma once

#include "core/game.h"
#include "engine/base/Log.h"
#include "engine/base/OrderedMap.h"

namespace game {

class CollectionUtils {
public:
    // Whether both lists hold the same elements, in any order and number.
    template<class List> static bool isEquals(const List& first, const List& second) {
        auto isIn = [](const List& list) {
            return [&](const auto& element) {
                return std::ranges::find(list, element) != std::ranges::end(list);
            };
        };
        return std::ranges::all_of(first, isIn(second)) && std::ranges::all_of(second, isIn(first));
    }

    // Pairs the lists up to the shorter one. A repeated key is logged and keeps its first value.
    template<class K, class V>
    static OrderedMap<K, V> createMap(const std::vector<K>& keyList, const std::vector<V>& valueList) {
        OrderedMap<K, V> map;
        for (size_t i = 0; i < std::min(keyList.size(), valueList.size()); i++)
            if (!map.emplace(keyList[i], valueList[i]).second) Log::error("CreateMap: a key is there twice");
        return map;
    }

    // The models of this type or of one derived from it, in order.
    template<class T, class Model>
    static std::vector<std::shared_ptr<T>> toList(const std::vector<std::shared_ptr<Model>>& models) {
        std::vector<std::shared_ptr<T>> list;
        for (auto& model : models)
            if (auto fitting = std::dynamic_pointer_cast<T>(model)) list.push_back(std::move(fitting));
        return list;
    }
};

}

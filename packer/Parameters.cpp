#include "packer/Parameters.h"

#include "engine/base/Text.h"
#include "packer/Yaml.h"

namespace packer {

std::vector<std::string> Parameters::list(const Files& files) {
    std::vector<std::string> found;
    if (files.has(name)) found.push_back(name);
    for (auto& [file, stamp] : files.all())
        if (file.ends_with(ending)) found.push_back(file);
    return found;
}

Source Parameters::read(const Files& files, Problems& problems) {
    Source all;
    for (auto& file : list(files)) {
        Source source = readYaml(files.readText(file), files.pathOf(file), problems);
        if (source.kind != Source::Kind::Map) continue;
        for (auto& entry : source.map) {
            if (auto* other = all.find(entry.key))
                problems.error(entry.place, entry.key + " stands in " + other->place.toText() + ", too");
            all.kind = Source::Kind::Map;
            all.map.push_back(std::move(entry));
        }
    }
    return all;
}

std::string Parameters::join(const Files& files) {
    std::string all;
    if (list(files).empty()) return all;
    for (auto& file : list(files)) {
        std::string text = files.readText(file);
        size_t begin = text.find('{') + 1, end = text.rfind('}');
        auto entries = engine::Text::trim(std::string_view(text).substr(begin, end - begin));
        if (!entries.empty()) all += (all.empty() ? "" : ",\n") + std::string(entries);
    }
    return "{" + all + "}\n";
}

}

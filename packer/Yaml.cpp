/*
 * Builds a tree of Source values from YAML text, each with the line where it began. The parser
 * sends its events to Builder, which keeps the lists and maps still open on a stack and puts every
 * finished value into the innermost one, or into root when none is open. Mistakes in the content
 * are reported while building goes on. When the parser throws, the half-built tree is dropped and
 * only a place is returned.
 */
#include "packer/Yaml.h"

#include <yaml-cpp/eventhandler.h>
#include <yaml-cpp/yaml.h>

namespace packer {

namespace {

class Builder : public YAML::EventHandler {
public:
    Builder(const std::string& file, Problems& problems) : file_(file), problems_(problems) {}

    Source root;

private:
    using Style = YAML::EmitterStyle::value;

    void OnDocumentStart(const YAML::Mark&) override {}
    void OnDocumentEnd() override {}
    void OnNull(const YAML::Mark& mark, YAML::anchor_t) override { put({.place = at(mark)}); }
    // An empty value still takes the alias's place, so that keys and values of a map stay in step.
    void OnAlias(const YAML::Mark& mark, YAML::anchor_t) override {
        problems_.error(at(mark), "anchors aren't used here");
        put({.place = at(mark)});
    }
    void OnScalar(const YAML::Mark& mark, const std::string& tag, YAML::anchor_t,
                  const std::string& value) override {
        // yaml-cpp tags a scalar that isn't plain with "!", so `a: ""` gives a word without
        // letters and `a:` gives Nothing.
        bool isQuoted = tag == "!";
        put({.kind = value.empty() && !isQuoted ? Source::Kind::Nothing : Source::Kind::Word,
             .word = value,
             .isQuoted = isQuoted,
             .place = at(mark)});
    }
    void OnSequenceStart(const YAML::Mark& mark, const std::string&, YAML::anchor_t, Style) override {
        open({.kind = Source::Kind::List, .place = at(mark)});
    }
    void OnMapStart(const YAML::Mark& mark, const std::string&, YAML::anchor_t, Style) override {
        open({.kind = Source::Kind::Map, .place = at(mark)});
    }
    void OnSequenceEnd() override { close(); }
    void OnMapEnd() override { close(); }

    // Marks count lines from 0, messages from 1.
    Place at(const YAML::Mark& mark) const { return Place(file_, mark.line + 1); }

    void open(Source value) { opened_.push_back({std::move(value), {}}); }
    void close() {
        Source value = std::move(opened_.back().value);
        // Popped before put(), which looks at the top of the stack: the value has to land in its
        // parent.
        opened_.pop_back();
        put(std::move(value));
    }
    void put(Source value) {
        if (opened_.empty()) {
            root = std::move(value);
            return;
        }
        auto& [parent, key] = opened_.back();
        if (parent.kind == Source::Kind::List) {
            parent.list.push_back(std::move(value));
        } else if (!key) {
            // In `gold: 5` the first call keeps gold as the key, the second moves it into the map
            // with 5. A wrong or repeated key is reported but kept, or its value would be taken
            // for the next key.
            if (value.kind != Source::Kind::Word) problems_.error(value.place, "a name is missing here");
            if (parent.find(value.word)) problems_.error(value.place, value.word + " stands here twice");
            key = std::move(value);
        } else {
            parent.map.push_back({std::move(key->word), key->place, std::move(value)});
            key.reset();
        }
    }

    struct Opened {
        Source value;
        std::optional<Source> key; // of the map entry whose value comes next
    };
    const std::string& file_;
    Problems& problems_;
    std::vector<Opened> opened_;
};

}

Source readYaml(const std::string& text, const std::string& name, Problems& problems) {
    Builder builder(name, problems);
    try {
        std::istringstream in(text);
        YAML::Parser parser(in);
        parser.HandleNextDocument(builder);
    } catch (const YAML::Exception& error) {
        // An exception without a place has line -1, which becomes 0 here.
        problems.error(Place(name, error.mark.line + 1), error.msg);
        return {.place = Place(name)};
    }
    if (!builder.root) problems.error(Place(name), "there is nothing in the file");
    // A member of a local variable isn't moved by itself; without std::move the tree would be
    // copied.
    return std::move(builder.root);
}

}

// A purchase in the toy store, step by step, with a start from each folder that it has left.
//
//   steps.watch(); … buy … int count = steps.end();
//   int paid = StoreSteps::startFromEach(root, count, [](auto& copy, bool hasPaid) { … });
#pragma once

#include "core/json/JSONNode.h"
#include "engine/base/Files.h"
#include "goods/billing/ToyStore.h"
#include "tests/tools/life/KeptFolders.h"
#include "tests/tools/life/Processes.h"

namespace game {

class StoreSteps : public KeptFolders {
public:
    StoreSteps(const std::filesystem::path& root, const std::filesystem::path& folder)
        : KeptFolders(root, folder, {"ud.json", ToyStore::fileName}) {}

    static std::vector<JSONNode> sales(const std::filesystem::path& folder) {
        return JSONNode::parse(Files::read(folder / ToyStore::fileName).value_or("{}"))["sold"].childs();
    }

    // The check is told whether the store had sold anything by then, and runs in a process of its own. Gives how often it had.
    template<class Check>
    static int startFromEach(const std::filesystem::path& root, int count, Check check) {
        int paid = 0;
        for (int i = 0; i < count; i++) {
            SCOPED_TRACE(i);
            auto copy = root / std::to_string(i);
            bool hasPaid = !sales(copy).empty();
            paid += hasPaid;
            EXPECT_EQ(runInProcess([&] { check(copy, hasPaid); }), End::Normal);
        }
        return paid;
    }
};

}

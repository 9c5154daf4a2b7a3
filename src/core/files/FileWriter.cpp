#include "core/files/FileWriter.h"

#include "engine/Engine.h"
#include "engine/base/Files.h"
#include "engine/base/Log.h"
#include "engine/base/Text.h"
#include "engine/base/Workers.h"

namespace game {

namespace {

struct Order {
    std::filesystem::path file;
    std::string text;
    std::vector<FileWriter::Done> done;
};

std::mutex ordersMutex; // of the two below
std::deque<Order> orders;
bool isWorking = false;
std::mutex diskMutex; // held while a file is written or deleted; taken first

struct Result {
    std::error_code error;
    std::vector<FileWriter::Done> done;
};

// Writes the oldest order. Nothing when there is none.
std::optional<Result> writeNext() {
    std::lock_guard disk(diskMutex);
    Order order;
    {
        std::lock_guard lock(ordersMutex);
        isWorking = !orders.empty();
        if (!isWorking) return {};
        order = std::move(orders.front());
        orders.pop_front();
    }
    std::error_code error = Files::replace(order.file, order.text);
    if (error) Log::error(order.file.string() + " can't be written: " + Text::error(error));
    return Result{error, std::move(order.done)};
}

void tell(const Result& result) {
    for (auto& action : result.done) guarded([&] { action(result.error); });
}

// Each file is told by itself: whoever saves all the time keeps this busy for ever.
void writeAll() {
    while (auto result = writeNext()) Workers::post([result = std::move(*result)] { tell(result); });
}

}

void FileWriter::write(const std::filesystem::path& file, std::string text, Done done) {
    {
        std::lock_guard lock(ordersMutex);
        auto order = std::ranges::find(orders, file, &Order::file);
        if (order == orders.end()) order = orders.insert(order, {file, {}, {}});
        order->text = std::move(text);
        if (done) order->done.push_back(std::move(done));
        if (std::exchange(isWorking, true)) return;
    }
    static const Action<> finish = &FileWriter::finish;
    Engine::ending.remove(finish);
    Engine::ending.add(finish);
    Workers::run(writeAll);
}

std::optional<std::string> FileWriter::read(const std::filesystem::path& file, std::error_code* error) {
    std::lock_guard disk(diskMutex);
    {
        std::lock_guard lock(ordersMutex);
        auto order = std::ranges::find(orders, file, &Order::file);
        if (order != orders.end()) return order->text;
    }
    return Files::read(file, error);
}

void FileWriter::deleteFile(const std::filesystem::path& file) {
    std::lock_guard disk(diskMutex);
    std::lock_guard lock(ordersMutex);
    std::erase_if(orders, [&](const Order& order) { return order.file == file; });
    std::error_code ignored;
    std::filesystem::remove(file, ignored);
}

void FileWriter::finish() {
    while (auto result = writeNext()) tell(*result);
}

}

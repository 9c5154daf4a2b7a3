/*
 * Collects what is to be written in one queue, with at most one order for a path, and lets a
 * worker carry the orders out, oldest first. write() and append() only touch the queue and start
 * the worker when none runs; the other calls do their work on the caller's thread. diskMutex is
 * taken before an order leaves the queue and held until its write is over, so whoever holds it
 * never meets an order halfway. Callbacks travel with their order.
 */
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
    bool isAppended = false;
};

std::mutex ordersMutex; // of the three below
std::deque<Order> orders;
bool isWorking = false, isStopped = false;
std::mutex diskMutex; // held while a file is written or deleted; taken first

struct Result {
    std::error_code error;
    std::vector<FileWriter::Done> done;
};

std::error_code append(const std::filesystem::path& path, std::string_view text) {
    GrowingFile file;
    std::error_code error = file.open(path, false);
    return error ? error : file.append({reinterpret_cast<const uint8_t*>(text.data()), text.size()});
}

std::error_code store(const std::filesystem::path& file, std::string_view text, bool isAppended = false) {
    std::error_code error = isAppended ? append(file, text) : Files::replace(file, text);
    if (error) Log::error(file.string() + " can't be written: " + Text::error(error));
    return error;
}

// Writes the oldest order. Nothing when there is none.
std::optional<Result> writeNext() {
    std::lock_guard disk(diskMutex);
    Order order;
    {
        std::lock_guard lock(ordersMutex);
        // Cleared under the same lock that shows the queue to be empty: place() either adds its
        // order before that, and it is taken here, or finds the flag down and starts another
        // worker.
        isWorking = !orders.empty();
        if (!isWorking) return {};
        order = std::move(orders.front());
        orders.pop_front();
    }
    return Result{store(order.file, order.text, order.isAppended), std::move(order.done)};
}

// Nothing when none waits for the file.
std::optional<Order> takeOrder(const std::filesystem::path& file) {
    // The caller holds diskMutex. Paths are compared as they are spelled, so two spellings of one
    // file make two orders.
    std::lock_guard lock(ordersMutex);
    auto place = std::ranges::find(orders, file, &Order::file);
    if (place == orders.end()) return {};
    Order order = std::move(*place);
    orders.erase(place);
    return order;
}

void tell(const Result& result) {
    for (auto& action : result.done) guarded([&] { action(result.error); });
}

void tellLater(Result result) {
    Workers::post([result = std::move(result)] { tell(result); });
}

// Each file is told by itself: whoever saves all the time keeps this busy for ever.
void writeAll() {
    while (auto result = writeNext()) tellLater(std::move(*result));
}

// Fills the order that waits for the file, or a new one.
template<class Fill> void place(const std::filesystem::path& file, FileWriter::Done done, Fill fill) {
    {
        std::lock_guard lock(ordersMutex);
        if (isStopped) return;
        auto order = std::ranges::find(orders, file, &Order::file);
        // A new order starts as an empty addition. So append("a") and append("b") become one
        // addition "ab", while write("x") and append("y") become a whole text "xy".
        if (order == orders.end()) order = orders.insert(order, {file, {}, {}, true});
        fill(*order);
        if (done) order->done.push_back(std::move(done));
        if (std::exchange(isWorking, true)) return;
    }
    static const Action<> finish = &FileWriter::finish;
    // Removed first, so that a later start of the worker doesn't register finish() twice.
    Engine::ending.remove(finish);
    Engine::ending.add(finish);
    Workers::run(writeAll);
}

}

void FileWriter::write(const std::filesystem::path& file, std::string text, Done done) {
    place(file, std::move(done), [&](Order& order) {
        order.text = std::move(text);
        order.isAppended = false;
    });
}

void FileWriter::append(const std::filesystem::path& file, std::string text, Done done) {
    place(file, std::move(done), [&](Order& order) { order.text += text; });
}

std::optional<std::string> FileWriter::read(const std::filesystem::path& file, std::error_code* error) {
    std::lock_guard disk(diskMutex);
    std::string waiting;
    {
        std::lock_guard lock(ordersMutex);
        auto order = std::ranges::find(orders, file, &Order::file);
        if (order != orders.end()) {
            // A whole text that waits is the answer without a look at the disk. An addition goes
            // behind what the disk has: "ab" there and "c" waiting give "abc".
            if (!order->isAppended) return order->text;
            waiting = order->text;
        }
    }
    auto text = Files::read(file, error);
    if (waiting.empty()) return text;
    return text.value_or("") + waiting;
}

std::error_code FileWriter::writeNow(const std::filesystem::path& file, std::string_view text) {
    std::lock_guard disk(diskMutex);
    // The lock ends with this if, and must: takeOrder() locks the same mutex, which isn't
    // recursive.
    if (std::lock_guard lock(ordersMutex); isStopped) return {};
    // Left in the queue, the older text would later be written over this one. Its callbacks get
    // the result of this write.
    auto older = takeOrder(file);
    std::error_code error = store(file, text);
    if (older) tellLater({error, std::move(older->done)});
    return error;
}

bool FileWriter::exists(const std::filesystem::path& file) {
    std::lock_guard disk(diskMutex);
    std::lock_guard lock(ordersMutex);
    std::error_code ignored;
    return std::ranges::find(orders, file, &Order::file) != orders.end() ||
           std::filesystem::is_regular_file(file, ignored);
}

bool FileWriter::deleteFile(const std::filesystem::path& file) {
    std::lock_guard disk(diskMutex);
    auto order = takeOrder(file);
    if (order) tellLater({std::make_error_code(std::errc::operation_canceled), std::move(order->done)});
    std::error_code ignored;
    return std::filesystem::remove(file, ignored) || order;
}

void FileWriter::stop() {
    std::lock_guard disk(diskMutex);
    std::lock_guard lock(ordersMutex);
    orders.clear();
    isStopped = true;
    Engine::ending.add([] {
        std::lock_guard ended(ordersMutex);
        isStopped = false;
    });
}

// Also waits for an order that the worker is writing, since writeNext() needs diskMutex. Callbacks
// of the orders taken here run on this thread before it returns.
void FileWriter::finish() {
    while (auto result = writeNext()) tell(*result);
}

}

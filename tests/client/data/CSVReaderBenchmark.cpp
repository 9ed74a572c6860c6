// Measures how long it takes to read every cell of a large table, compared with one pass over the same bytes.
#include <chrono>
#include <cstdio>

#include "client/data/CSVReader.h"
#include "engine/base/Random.h"

using namespace game;

// Returns the shortest of five runs, because interruptions by other processes can only make a run
// longer.
static double seconds(auto work) {
    double best = 1e9;
    for (int run = 0; run < 5; run++) {
        auto start = std::chrono::steady_clock::now();
        work();
        best = std::min(best, std::chrono::duration<double>(std::chrono::steady_clock::now() - start).count());
    }
    return best;
}

int main() {
    constexpr int rows = 20000, columns = 40;
    // The fixed seed gives the same sequence of kinds and numbers at each start, so that results
    // can be compared.
    Random random(7);
    std::string text;
    std::vector<std::string> names;
    for (int i = 0; i < columns; i++) {
        names.push_back("Column_" + std::to_string(i));
        text += names.back() + (i + 1 < columns ? "," : "\n");
    }
    for (int row = 0; row < rows; row++) {
        for (int i = 0; i < columns; i++) {
            int kind = random.range(0, 10);
            // Kinds 0 to 3 give empty cells, 4 to 8 numbers, and the rest a quoted cell whose
            // comma must not split it.
            text += kind < 4 ? "" : kind < 9 ? std::to_string(random.range(0, 100000)) : "\"a, b\"";
            text += i + 1 < columns ? "," : "\n";
        }
    }

    // Writes to a volatile variable must happen, so the compiler cannot drop the measured loops as
    // unused work.
    volatile size_t sink = 0;
    double pass = seconds([&] {
        size_t sum = 0;
        for (char c : text) sum = sum * 31 + static_cast<unsigned char>(c);
        sink = sum;
    });
    double load = seconds([&] { sink = static_cast<size_t>(CSVReader::LoadCSV(text)->ROWS()); });
    // Loaded once more outside the measurement, so that the next one covers the access to cells
    // alone.
    auto table = CSVReader::LoadCSV(text);
    double read = seconds([&] {
        // Quoted cells such as "a, b" are no numbers and add 0.
        size_t sum = 0;
        for (int row = 0; row < rows; row++)
            for (auto& name : names) sum += static_cast<size_t>(table->GetDataInt(row, name));
        sink = sum;
    });
    std::printf("%d cells, %zu bytes\n", rows * columns, text.size());
    std::printf("one pass over the bytes  %6.2f ms\n", pass * 1e3);
    std::printf("loading                  %6.2f ms, %.1f passes\n", load * 1e3, load / pass);
    std::printf("all cells as numbers     %6.2f ms, %.1f passes, %.0f ns a cell\n", read * 1e3, read / pass,
                read * 1e9 / rows / columns);
}

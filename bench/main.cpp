// bench/run [NAME]: how fast the game is, each figure beside what it should be.
#include <cstdio>
#include <cstring>

void benchFrame();
void benchPaint();
void benchLogin();
void benchBattle();
void benchTables();
void benchBalance();
void benchWorth();

int main(int count, char** arguments) {
    const struct { const char* name; void (*run)(); } parts[] = {{"frame", benchFrame},   {"paint", benchPaint},   {"login", benchLogin},
                                                            {"battle", benchBattle}, {"tables", benchTables}, {"balance", benchBalance},
                                                            {"worth", benchWorth}};
    for (const auto& [name, run] : parts)
        if (count < 2 || !std::strcmp(arguments[1], name)) run();
}

#include <cstdio>

int main() {
    std::puts("Quillbrook");
    return 0;
}

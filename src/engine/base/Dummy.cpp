namespace engine { int dummy() { return 1; } }

// Ends at once with 0, which main returns by itself.
int main() { }

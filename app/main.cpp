#include "engine/core/Log.h"

int main()
{
    Log::Message("Lectova");
    return 0;
}

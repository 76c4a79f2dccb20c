#include "engine/core/Log.h"
#include "shell/Program.h"

#include <cstdio>
#include <exception>

int main(int argumentCount, char** arguments) {
    try {
        const Options options = ReadOptions({arguments + 1, arguments + argumentCount});
        if (options.wantsHelp) {
            std::fputs(kHelp, stdout);
            return 0;
        }
        return Program(options).Run();
    } catch (const std::exception& error) {
        engine::LogError(error.what());
        return 1;
    }
}

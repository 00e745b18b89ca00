/*
 * Describes the sample as a Program and returns the result of its Run as the exit code.
 */
#include "platform/program/Program.h"

using namespace vorpex;

int main(int argumentCount, char** arguments)
{
    const Program sample{.title = "Sample", .firstScene = "Sample", .dataFolderName = "vorpex-sample"};
    return sample.Run(argumentCount, arguments);
}

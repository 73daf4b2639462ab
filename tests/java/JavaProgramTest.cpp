// A real Java program loads the library and calls the functions that it exports.
#include <gtest/gtest.h>
#include <sys/wait.h>

#include <cstdio>

#include "engine/system/Files.h"
#include "support/PatchWriter.h"
#include "support/TempFolder.h"
#include "support/quoted.h"

namespace {

#if __has_feature(thread_sanitizer)
// Runs the library inside a real Java program. The test writes an old file and a patch, starts the
// program with the library and three paths, gathers its output, and checks the exit status, the
// patched file and the lines printed.
constexpr bool kCanRunJava = false;
#else
constexpr bool kCanRunJava = true;
#endif

TEST(JavaProgramTest, CallsWhatTheLibraryExports) {
    if (!kCanRunJava) GTEST_SKIP() << "a Java machine doesn't run under the thread sanitizer";
    TempFolder folder;
    folder.write("old", "version 1");
    // The patch keeps eight bytes of the old file, adding zero to each, and appends 2, which makes
    // the nine bytes of version 2.
    folder.write("补丁", patchOf(9, {{8, 1, 0}}, std::string(8, '\0'), "2"));
    std::string command =
        "java -cp " + quoted(JAVA_SIDE) + " com.vantu.lorvel.AppActivity " + quoted(GAME_LIBRARY);
#ifdef PRELOAD
    command = "LD_PRELOAD=" + quoted(PRELOAD) + " ASAN_OPTIONS=handle_segv=0:detect_leaks=0 " + command;
#endif
    // A Java machine reads its arguments as the locale says.
    command = "LC_ALL=C.UTF-8 " + command;
    for (const char* file : {"old", "new", "补丁"})
        command += " " + quoted(folder.path() + file);

    std::FILE* program = popen((command + " 2>&1").c_str(), "r");
    std::string output;
    // c is an int so that EOF differs from every byte. The output is read to its end before pclose
    // waits for the program.
    for (int c; (c = std::fgetc(program)) != EOF;)
        output += static_cast<char>(c);
    int status = pclose(program);
    EXPECT_TRUE(WIFEXITED(status) && WEXITSTATUS(status) == 0) << output;
    EXPECT_EQ(engine::Files::read(folder.path() + "new"), "version 2");
    for (const char* line : {"cpp writeVersion 1.2.3", "cpp showUpdateMessage 发现新版本",
                             "onLbCheckUpgradeDone result = 4", "patch result 0"})
        EXPECT_NE(output.find(line), std::string::npos) << line << " in " << output;
}

}  // namespace

// Calls into a real Java machine, by way of classes that every one has.
#include "engine/system/JavaCalls.h"

#include <gtest/gtest.h>
#include <jni.h>

#include <thread>

using engine::JavaCalls;
using engine::JavaValue;

// Declared here because no Java program loads the library: the test makes the machine itself and
// must call this entry point by hand.
extern "C" jint JNI_OnLoad(JavaVM* machine, void*);

// The machine handles some memory faults itself, and keeps what it allocates.
const char* getAddressSanitizerOptions() {
    return "handle_segv=0:detect_leaks=0";
}

#if __has_feature(thread_sanitizer)
// A constant, so that the tests are still compiled and show up as skipped.
constexpr bool kCanRunJava = false;
#else
constexpr bool kCanRunJava = true;
#endif

namespace {

constexpr char kText[] = "Ljava/lang/String;";

// Builds a JNI method descriptor: II and kText give (II)Ljava/lang/String;.
std::string signature(const std::string& arguments, const std::string& result) {
    return "(" + arguments + ")" + result;
}

class JavaCallsTest : public testing::Test {
protected:
    // Runs once for all tests, as a process can't create a second machine beside the first. The
    // order counts: the first call must fail quietly while there is no machine, and JNI_OnLoad
    // then gives the new one to the library.
    static void SetUpTestSuite() {
        if (!kCanRunJava) return;
        EXPECT_FALSE(JavaCalls::call("java/lang/System", "lineSeparator", signature("", kText)));
        JavaVMInitArgs arguments{};
        arguments.version = JNI_VERSION_1_6;
        JavaVM* machine = nullptr;
        void* env = nullptr;
        ASSERT_EQ(JNI_CreateJavaVM(&machine, &env, &arguments), JNI_OK);
        ASSERT_EQ(JNI_OnLoad(machine, nullptr), JNI_VERSION_1_6);
    }

    void SetUp() override {
        if (!kCanRunJava) GTEST_SKIP() << "a Java machine doesn't run under the thread sanitizer";
    }
};

TEST_F(JavaCallsTest, ArgumentsAndResultsKeepTheirValues) {
    // An empty JavaValue stands for void, and the null that getProperty returns arrives as empty
    // text. The emoji tests the conversion, since JNI's own UTF-8 writes such characters
    // differently. The map must become a Java map to print as it does.
    struct Case {
        const char* className;
        const char* method;
        std::string signature;
        engine::JavaArguments arguments;
        JavaValue result;
    } cases[] = {
        {"java/lang/System", "gc", "()V", {}, {}},
        {"java/lang/Boolean", "parseBoolean", signature(kText, "Z"), {"true"}, true},
        {"java/lang/Boolean", "logicalXor", "(ZZ)Z", {true, true}, false},
        {"java/lang/Integer", "parseInt", signature(kText, "I"), {"-12"}, -12},
        {"java/lang/Integer", "toString", signature("II", kText), {255, 16}, "ff"},
        {"java/lang/Double", "toString", signature("D", kText), {1.5}, "1.5"},
        {"java/lang/String", "valueOf", signature("Ljava/lang/Object;", kText), {"英雄😀"}, "英雄😀"},
        {"java/lang/String",
         "valueOf",
         signature("Ljava/lang/Object;", kText),
         {std::map<std::string, std::string>{{"a", "ä"}}},
         "{a=ä}"},
        {"java/lang/System", "getProperty", signature(kText, kText), {"no such"}, ""},
    };
    for (auto& c : cases) {
        auto result = JavaCalls::call(c.className, c.method, c.signature, c.arguments);
        ASSERT_TRUE(result) << c.method;
        EXPECT_TRUE(*result == c.result) << c.method;
    }
}

TEST_F(JavaCallsTest, WhatIsMissingOrThrowsGivesNothingAndHarmsNothing) {
    EXPECT_FALSE(JavaCalls::call("no/such/Type", "getChannelId", signature("", kText)));
    EXPECT_FALSE(JavaCalls::call("java/lang/Integer", "getChannelId", signature("", kText)));
    EXPECT_FALSE(JavaCalls::call("java/lang/Integer", "parseInt", signature(kText, "I"), {"x"}));
    EXPECT_FALSE(JavaCalls::callOnObject("java/lang/Runtime", "getNone", "gc", "()V"));
    // An exception still pending from the calls above would spoil this one, so its success shows
    // that they left none.
    EXPECT_TRUE(JavaCalls::call("java/lang/Integer", "parseInt", signature(kText, "I"), {"1"}));
}

TEST_F(JavaCallsTest, AnyThreadMayCallAlsoMethodsOfAnObject) {
    // A new thread isn't attached to the machine, so the call has to see to that. The name shows
    // that the method ran on this thread and wasn't passed to main.
    std::thread([] {
        EXPECT_TRUE(JavaCalls::callOnObject("java/lang/Runtime", "getRuntime", "gc", "()V"));
        auto name =
            JavaCalls::callOnObject("java/lang/Thread", "currentThread", "getName", signature("", kText));
        ASSERT_TRUE(name);
        EXPECT_NE(std::get<std::string>(*name), "main");
    }).join();
}

TEST_F(JavaCallsTest, AStandInAnswersFirst) {
    JavaCalls::standIn("java/lang/Integer", "parseInt",
                       [](const engine::JavaArguments& arguments) -> JavaValue {
                           // Answers with text although the signature promises an int, so the
                           // reply can't be the real method's.
                           return "stand-in for " + std::get<std::string>(arguments.at(0));
                       });
    auto parse = [] {
        return JavaCalls::call("java/lang/Integer", "parseInt", signature(kText, "I"), {"1"});
    };
    EXPECT_TRUE(parse() == JavaValue("stand-in for 1"));
    JavaCalls::standIn("java/lang/Integer", "parseInt", nullptr);
    EXPECT_TRUE(parse() == JavaValue(1));
}

}  // namespace

// The functions that the application's Java side calls.
#include "core/sdk/ChannelSdk.h"
#include "core/update/BinaryPatch.h"
#include "core/update/UpgradeController.h"
#include "engine/base/Log.h"
#include "engine/system/Jni.h"

using engine::toText;

extern "C" {

// Java finds a native function by its name, which is made of package, class and method. Renaming
// one of them on the Java side means renaming the function here.
JNIEXPORT void JNICALL Java_com_vantu_lorvel_AppActivity_writeVersion(JNIEnv* env, jobject, jstring version) {
    UpgradeController::writeVersion(toText(env, version));
}

JNIEXPORT void JNICALL Java_com_vantu_lorvel_AppActivity_showUpdateMessage(JNIEnv* env, jobject,
                                                                           jstring text) {
    UpgradeController::showUpdateMessage(toText(env, text));
}

JNIEXPORT void JNICALL Java_com_vantu_lorvel_AppActivity_onLbCheckUpgradeDone(JNIEnv* env, jobject,
                                                                              jstring result) {
    UpgradeController::onLbCheckUpgradeDone(toText(env, result));
}

// The envelope is passed on whole; taking it apart is left to ChannelSdk.
JNIEXPORT void JNICALL Java_com_vantu_lorvel_ChannelSdk_onCallback(JNIEnv* env, jobject, jstring envelope) {
    ChannelSdk::onCallback(toText(env, envelope));
}

JNIEXPORT jint JNICALL Java_com_vantu_lorvel_Update_patcher(JNIEnv* env, jobject, jstring oldFile,
                                                            jstring newFile, jstring patchFile) {
    engine::logInfo("bspatch", "start patcher...");
    // These strings must live until bspatch returns, because the argument list below only points
    // into them.
    std::string oldPath = toText(env, oldFile), newPath = toText(env, newFile),
                patchPath = toText(env, patchFile);
    // The arguments are laid out as for a program: its name first, then the old file, the new file
    // and the patch.
    const char* arguments[] = {"bspatch", oldPath.c_str(), newPath.c_str(), patchPath.c_str()};
    // The patching runs within this call, so the Java thread that called waits for it. The result
    // goes back to Java unchanged.
    int result = bspatch(arguments);
    engine::logInfo("bspatch", "patch result %d", result);
    return result;
}

}  // extern "C"

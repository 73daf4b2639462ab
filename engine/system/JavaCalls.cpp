#include "engine/system/JavaCalls.h"

#include <algorithm>
#include <atomic>
#include <mutex>
#include <utility>

#include "engine/base/Log.h"
#include "engine/system/Jni.h"

namespace engine {
namespace {

std::atomic<JavaVM*> gMachine{nullptr};
/// The loader that knows the application's classes; threads that were not started by Java have only the
/// system's. Set before `gMachine`, which threads read first.
jobject gLoader = nullptr;

/// A thread's way into the machine for one call: attached if it wasn't, its local references freed at the
/// end.
class Visit {
public:
    // A thread that is attached already, by Java or by an outer `Visit`, is used as it is and
    // stays attached; only one attached here is detached at the end. Callers must check `env()`,
    // which is null without a machine or when attaching fails.
    Visit() {
        mMachine = gMachine;
        if (!mMachine) return;
        void* env = nullptr;
        if (mMachine->GetEnv(&env, JNI_VERSION_1_6) == JNI_EDETACHED) {
#ifdef __ANDROID__
            // Android's header declares this parameter as `JNIEnv**`, the JDK's as `void**`.
            mAttached = mMachine->AttachCurrentThread(reinterpret_cast<JNIEnv**>(&env), nullptr) == JNI_OK;
#else
            mAttached = mMachine->AttachCurrentThread(&env, nullptr) == JNI_OK;
#endif
        }
        mEnv = static_cast<JNIEnv*>(env);
        // A failed push leaves an exception pending and no frame. With `mEnv` null the destructor
        // pops nothing, but still detaches.
        if (mEnv && mEnv->PushLocalFrame(32) != JNI_OK) {
            mEnv->ExceptionClear();
            mEnv = nullptr;
        }
    }
    ~Visit() {
        // The frame goes first, since the environment is no longer valid once the thread is
        // detached.
        if (mEnv) mEnv->PopLocalFrame(nullptr);
        if (mAttached) mMachine->DetachCurrentThread();
    }
    // A copy would pop the frame and detach the thread a second time.
    Visit(const Visit&) = delete;
    Visit& operator=(const Visit&) = delete;

    JNIEnv* env() const { return mEnv; }

private:
    JavaVM* mMachine = nullptr;
    JNIEnv* mEnv = nullptr;
    bool mAttached = false;
};

/// True when Java code threw; the exception is gone then.
bool threw(JNIEnv* env) {
    // Most JNI functions must not be called while an exception is pending, so it is cleared before
    // the caller goes on.
    if (!env->ExceptionCheck()) return false;
    env->ExceptionClear();
    return true;
}

jclass findClass(JNIEnv* env, const std::string& name) {
    jobject found = nullptr;
    if (gLoader) {
        // `loadClass` wants dots and `FindClass` slashes: "com/example/Activity" becomes
        // "com.example.Activity" here.
        std::string dotted = name;
        std::replace(dotted.begin(), dotted.end(), '/', '.');
        jmethodID load = env->GetMethodID(env->GetObjectClass(gLoader), "loadClass",
                                          "(Ljava/lang/String;)Ljava/lang/Class;");
        found = env->CallObjectMethod(gLoader, load, toJava(env, dotted));
    } else {
        found = env->FindClass(name.c_str());
    }
    return threw(env) ? nullptr : static_cast<jclass>(found);
}

jobject toJavaMap(JNIEnv* env, const std::map<std::string, std::string>& map) {
    jclass hashMap = env->FindClass("java/util/HashMap");
    jobject result = env->NewObject(hashMap, env->GetMethodID(hashMap, "<init>", "()V"));
    jmethodID put =
        env->GetMethodID(hashMap, "put", "(Ljava/lang/Object;Ljava/lang/Object;)Ljava/lang/Object;");
    for (auto& [key, value] : map) {
        // Each entry makes up to three local references: the key, the value and whatever `put`
        // returns. Freed entry by entry, they don't pile up with the size of the map.
        env->PushLocalFrame(4);
        env->CallObjectMethod(result, put, toJava(env, key), toJava(env, value));
        env->PopLocalFrame(nullptr);
    }
    return result;
}

jvalue toArgument(JNIEnv* env, const JavaValue& value) {
    // JNI neither checks nor converts arguments: the member filled here has to be the one that the
    // signature names at that place. An int given for a `D` would have its bits read as part of a
    // double.
    jvalue result{};
    if (auto* flag = std::get_if<bool>(&value)) result.z = *flag;
    if (auto* number = std::get_if<int>(&value)) result.i = *number;
    if (auto* number = std::get_if<double>(&value)) result.d = *number;
    if (auto* text = std::get_if<std::string>(&value)) result.l = toJava(env, *text);
    if (auto* map = std::get_if<std::map<std::string, std::string>>(&value)) result.l = toJavaMap(env, *map);
    return result;
}

/// Calls the method on the object, or the static one when there is none.
std::optional<JavaValue> invoke(JNIEnv* env, jclass type, jobject object, const std::string& method,
                                const std::string& signature, const JavaArguments& arguments) {
    jmethodID id = object ? env->GetMethodID(type, method.c_str(), signature.c_str())
                          : env->GetStaticMethodID(type, method.c_str(), signature.c_str());
    // A lookup that fails leaves an exception behind, which `threw` also clears.
    if (threw(env) || !id) return std::nullopt;

    std::vector<jvalue> values;
    for (auto& argument : arguments)
        values.push_back(toArgument(env, argument));
    // Stays `std::monostate` for a method that returns nothing.
    JavaValue result;
    // From "(I)Ljava/lang/String;" this takes "Ljava/lang/String;", from "()V" it takes "V".
    std::string returned = signature.substr(signature.find(')') + 1);
    if (returned == "V") {
        object ? env->CallVoidMethodA(object, id, values.data())
               : env->CallStaticVoidMethodA(type, id, values.data());
    } else if (returned == "Z") {
        result = (object ? env->CallBooleanMethodA(object, id, values.data())
                         : env->CallStaticBooleanMethodA(type, id, values.data())) == JNI_TRUE;
    } else if (returned == "I") {
        result = static_cast<int>(object ? env->CallIntMethodA(object, id, values.data())
                                         : env->CallStaticIntMethodA(type, id, values.data()));
    } else if (returned == "Ljava/lang/String;") {
        jobject text = object ? env->CallObjectMethodA(object, id, values.data())
                              : env->CallStaticObjectMethodA(type, id, values.data());
        // Reading the text calls into Java again, which isn't allowed while an exception is
        // pending; that is left to the check below.
        if (!env->ExceptionCheck()) result = toText(env, static_cast<jstring>(text));
    } else {
        // The method exists but hasn't been run at this point, so a type that isn't handled has no
        // side effects in Java.
        logError("JavaCalls", "%s returns a type that can't be read: %s", method.c_str(), returned.c_str());
        return std::nullopt;
    }
    if (threw(env)) {
        logError("JavaCalls", "%s threw an exception", method.c_str());
        return std::nullopt;
    }
    return result;
}

struct StandIns {
    std::mutex mutex;
    std::map<std::pair<std::string, std::string>, JavaCalls::StandIn> functions;
};

StandIns& standIns() {
    static StandIns table;
    return table;
}

JavaCalls::StandIn findStandIn(const std::string& className, const std::string& method) {
    std::lock_guard lock(standIns().mutex);
    auto found = standIns().functions.find({className, method});
    return found == standIns().functions.end() ? nullptr : found->second;
}

}  // namespace

// Java's own conversion functions of the native interface know only a UTF-8 of their own, without emoji; its
// strings know the real one.
std::string toText(JNIEnv* env, jstring text) {
    if (!text) return "";
    env->PushLocalFrame(8);
    jmethodID getBytes = env->GetMethodID(env->GetObjectClass(text), "getBytes", "(Ljava/lang/String;)[B");
    auto bytes = static_cast<jbyteArray>(env->CallObjectMethod(text, getBytes, env->NewStringUTF("UTF-8")));
    std::string result;
    // A failed conversion gives "", just like an empty text.
    if (!threw(env) && bytes) {
        result.resize(static_cast<size_t>(env->GetArrayLength(bytes)));
        env->GetByteArrayRegion(bytes, 0, static_cast<jsize>(result.size()),
                                reinterpret_cast<jbyte*>(result.data()));
    }
    env->PopLocalFrame(nullptr);
    return result;
}

jstring toJava(JNIEnv* env, const std::string& text) {
    env->PushLocalFrame(8);
    auto size = static_cast<jsize>(text.size());
    jbyteArray bytes = env->NewByteArray(size);
    env->SetByteArrayRegion(bytes, 0, size, reinterpret_cast<const jbyte*>(text.data()));
    jclass string = env->FindClass("java/lang/String");
    jmethodID create = env->GetMethodID(string, "<init>", "([BLjava/lang/String;)V");
    jobject result = env->NewObject(string, create, bytes, env->NewStringUTF("UTF-8"));
    // Popping the frame frees the array, the class and the charset name, and carries only the
    // result over into the caller's frame. It is null when Java threw.
    return static_cast<jstring>(env->PopLocalFrame(threw(env) ? nullptr : result));
}

std::optional<JavaValue> JavaCalls::call(const std::string& className, const std::string& method,
                                         const std::string& signature, const JavaArguments& arguments) {
    if (StandIn function = findStandIn(className, method)) return function(arguments);
    Visit visit;
    if (!visit.env()) return std::nullopt;
    jclass type = findClass(visit.env(), className);
    if (!type) return std::nullopt;
    return invoke(visit.env(), type, nullptr, method, signature, arguments);
}

std::optional<JavaValue> JavaCalls::callOnObject(const std::string& className, const std::string& getObject,
                                                 const std::string& method, const std::string& signature,
                                                 const JavaArguments& arguments) {
    if (StandIn function = findStandIn(className, method)) return function(arguments);
    Visit visit;
    JNIEnv* env = visit.env();
    jclass type = env ? findClass(env, className) : nullptr;
    if (!type) return std::nullopt;
    // The getter may promise any object, or one of its own class.
    jmethodID getter = nullptr;
    // JNI matches the return type exactly, so "()Ljava/lang/Object;" is tried first, then for
    // example "()Lcom/example/Activity;". `threw` has to clear the failed first lookup before the
    // second.
    for (const std::string& promised : {std::string("java/lang/Object"), className}) {
        getter = env->GetStaticMethodID(type, getObject.c_str(), ("()L" + promised + ";").c_str());
        if (!threw(env) && getter) break;
        getter = nullptr;
    }
    if (!getter) return std::nullopt;
    jobject object = env->CallStaticObjectMethod(type, getter);
    if (threw(env) || !object) return std::nullopt;
    // Looked up in the object's actual class, so that a method which only a subclass declares is
    // found too.
    return invoke(env, env->GetObjectClass(object), object, method, signature, arguments);
}

void JavaCalls::standIn(const std::string& className, const std::string& method, StandIn function) {
    std::lock_guard lock(standIns().mutex);
    if (function)
        standIns().functions[{className, method}] = std::move(function);
    else
        standIns().functions.erase({className, method});
}

}  // namespace engine

/// The Java machine calls it when it loads the library, on a thread that knows the application's classes.
extern "C" JNIEXPORT jint JNICALL JNI_OnLoad(JavaVM* machine, void*) {
    void* pointer = nullptr;
    if (machine->GetEnv(&pointer, JNI_VERSION_1_6) != JNI_OK) return JNI_ERR;
    auto* env = static_cast<JNIEnv*>(pointer);
    jclass thread = env->FindClass("java/lang/Thread");
    jobject current = env->CallStaticObjectMethod(
        thread, env->GetStaticMethodID(thread, "currentThread", "()Ljava/lang/Thread;"));
    jobject loader = env->CallObjectMethod(
        current, env->GetMethodID(thread, "getContextClassLoader", "()Ljava/lang/ClassLoader;"));
    // A local reference ends when this function returns, so the loader is kept by a global one.
    // Without it `findClass` falls back to `FindClass`.
    if (loader && !env->ExceptionCheck()) engine::gLoader = env->NewGlobalRef(loader);
    env->ExceptionClear();
    // Stored last: a thread that sees the machine in the atomic then also sees the loader.
    engine::gMachine = machine;
    return JNI_VERSION_1_6;
}

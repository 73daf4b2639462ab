/// For the functions that the Java side calls: texts between the two sides. Only their source files include
/// it.
#pragma once

#include <jni.h>

#include <string>

namespace engine {

/// UTF-8 of any Java text; "" for null.
std::string toText(JNIEnv* env, jstring text);
/// A local reference to the Java text; bytes that aren't UTF-8 become replacement characters.
jstring toJava(JNIEnv* env, const std::string& text);

}  // namespace engine

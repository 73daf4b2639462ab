/// Calls of the application's Java side. On a device they go to the Java machine that loaded the library;
/// elsewhere, and in tests, to functions that stand in for it.
///
///     auto id = JavaCalls::call("com/example/Activity", "getId", "()Ljava/lang/String;");
///     if (auto* text = id ? std::get_if<std::string>(&*id) : nullptr) …
///
/// Safe to use from any thread.
#pragma once

#include <functional>
#include <map>
#include <optional>
#include <string>
#include <variant>
#include <vector>

namespace engine {

/// What passes between the two sides: nothing, a boolean, an int, a double, a text or a map of texts.
using JavaValue =
    std::variant<std::monostate, bool, int, double, std::string, std::map<std::string, std::string>>;
using JavaArguments = std::vector<JavaValue>;

class JavaCalls {
public:
    /// Calls a static method and gives its result, `std::monostate` for one that returns nothing. No value at
    /// all when the class or the method can't be found, or when the method throws. Classes are written with
    /// slashes; the signature decides how the arguments go over, and must match them.
    static std::optional<JavaValue> call(const std::string& className, const std::string& method,
                                         const std::string& signature, const JavaArguments& arguments = {});

    /// The same for a method of the object that the static method `getObject` of the class returns.
    static std::optional<JavaValue> callOnObject(const std::string& className, const std::string& getObject,
                                                 const std::string& method, const std::string& signature,
                                                 const JavaArguments& arguments = {});

    /// Without a Java side, or in front of it, this function answers for a method of that class, whether a
    /// static one or one of its object. An empty function takes the stand-in away.
    using StandIn = std::function<JavaValue(const JavaArguments&)>;
    static void standIn(const std::string& className, const std::string& method, StandIn function);
};

}  // namespace engine

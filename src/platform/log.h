#pragma once

#include <deque>
#include <functional>
#include <string>
#include <string_view>

namespace platform {

/// The debug log of one game: free text at three levels, on the error stream and remembered for a while.
class Log {
public:
    enum class Level { information, warning, error };

    void information(std::string_view text) { write(Level::information, text); }
    void warning(std::string_view text) { write(Level::warning, text); }
    void error(std::string_view text) { write(Level::error, text); }

    /// Logs a text the first time only, for faults that would otherwise repeat every frame.
    void once(Level level, std::string_view text);

    bool contains(std::string_view text) const;

    Level printFrom = Level::warning;                       ///< lowest level that reaches the error stream
    std::function<void(Level, std::string_view)> listener;  ///< hears every text, whatever is printed

private:
    void write(Level level, std::string_view text);

    static constexpr size_t remembered = 500;
    std::deque<std::string> lines_;
    std::deque<std::string> saidOnce_;
};

}  // namespace platform

// Tables written as texts, as some texts and switches carry them: {r=255, g=0} or {3, 1, 2}. They are read, never run.
#pragma once
#include <cstdint>
#include <optional>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

class Literal {
public:
    /// None if the text is no such table.
    static std::optional<Literal> read(std::string_view text);

    const Literal* at(std::string_view key) const;            // values without a key have the numbers from 1
    std::optional<double> number() const { return number_; }  // of a table or a text: none
    const std::string& text() const { return text_; }
    std::vector<std::int64_t> numbers() const;  // the whole numbers of a list, in their order
    bool isTable() const { return isTable_; }
    std::optional<std::vector<Literal>> list() const;  // its values; none if it is no table, or if one has a key

private:
    friend class LiteralReader;
    bool isTable_ = false, hasKeys_ = false;
    std::optional<double> number_{};
    std::string text_{};
    std::vector<std::pair<std::string, Literal>> entries_{};
};

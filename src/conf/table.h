// One table of the game's rules: constant rows, read from their file when somebody first asks for one.
#pragma once
#include <functional>
#include <optional>
#include "conf/reader.h"

struct Conf;

/// What all tables have in common, for names that come from data.
class AnyTable {
public:
    AnyTable(TableFiles& files, std::string_view file, std::string_view name);
    AnyTable(const AnyTable&) = delete;
    virtual ~AnyTable();

    std::string_view name() const { return name_; }
    virtual std::size_t size() const = 0;

    /// None when no row has the key, or when the column is missing or holds something else.
    template <class T> const T* cell(Id key, std::string_view column) const {
        return static_cast<const T*>(cell(key, column, typeid(T)));
    }

protected:
    virtual const void* cell(Id key, std::string_view column, const std::type_info& type) const = 0;
    void sortKeys() const;
    std::optional<std::size_t> placeOf(Id key) const;  // of several rows that of the last
    void complain(Id missing) const;

    TableFiles& files_;
    std::string file_;
    std::string_view name_;
    mutable std::shared_ptr<void> rows_;        // none until somebody asks
    mutable std::vector<Id> keys_;              // in the order of the rows
    mutable std::vector<std::uint32_t> byKey_;  // places of the rows, by ascending key
};

template <class Row> class Table : public AnyTable {
public:
    using AnyTable::AnyTable;
    using Rows = std::vector<Row>;

    const Rows& rows() const;                // in the order of the file
    const Row* find(Id key) const;           // none when no row has the key; of several the last
    const Row& operator[](Id key) const;     // an empty row and a complaint when no row has the key
    std::span<const Row> all(Id key) const;  // of a table whose keys repeat
    std::size_t size() const override;

    void makeRowsWith(Rows (*make)(const Conf&), const Conf& tables) { make_ = make, tables_ = &tables; }  // no file
    void change(const std::function<void(Row&)>& change);  // every row, for good

private:
    const void* cell(Id key, std::string_view column, const std::type_info& type) const override;

    Rows (*make_)(const Conf&) = nullptr;
    const Conf* tables_ = nullptr;
};

#pragma once

namespace tilematch {

class SaveController;

struct CurrencySave {
    int amount = 0;

    template <class F>
    void EachField(F field) {
        field("amount", amount);
    }
};

/// The coins of this game: each win brings some, and they buy an hour of free hearts. They count from the moment they
/// are won, however long they fly across the screen.
class CurrencyController final {
public:
    static constexpr int kForAWin = 10, kPriceOfHearts = 50;

    explicit CurrencyController(SaveController& saves) : saves_(saves) {}

    int Get() const;
    void Add(int amount);
    /// False, and nothing happens, when there are too few.
    bool Buy(int price);

private:
    SaveController& saves_;
};

}  // namespace tilematch

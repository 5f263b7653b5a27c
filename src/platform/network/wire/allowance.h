#pragma once

#include <algorithm>

namespace platform {

/// How much a stranger may do: so much at once, and more as time goes by.
class Allowance {
public:
    Allowance(double atOnce, double perSecond) : atOnce_(atOnce), perSecond_(perSecond), left_(atOnce) {}

    double left(double now) const { return std::min(left_ + (now - since_) * perSecond_, atOnce_); }
    bool isWhole(double now) const { return left(now) == atOnce_; }
    /// False, and nothing is spent, where so much isn't left.
    bool take(double amount, double now) {
        if (left(now) < amount) return false;
        spend(amount, now);
        return true;
    }
    void spend(double amount, double now) {
        left_ = left(now) - amount;
        since_ = now;
    }

private:
    double atOnce_, perSecond_, left_, since_ = 0;
};

}  // namespace platform

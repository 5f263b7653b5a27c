#pragma once

#include "world/Grid.h"

/// A town of square blocks on dry land: two cells of road after every ten.
class TestTown : public game::Grid {
public:
    void onStart() override {
        allocate(120, 120);
        for (int i = 0; i < 120; ++i)
            for (int j = 0; j < 120; ++j) {
                waterMatrix.set(i, j, false);
                wegMatrix.set(i, j, i % 12 < 2 || j % 12 < 2);
            }
    }
};

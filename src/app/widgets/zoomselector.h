// The choice of a text's size, in steps of a quarter up to 300 %.
#pragma once
#include <QComboBox>

inline QComboBox* createZoomSelector(int smallestPercent) {
    constexpr int STEP = 25, LARGEST = 300;
    auto* const selector = new QComboBox;
    for (int percent = smallestPercent; percent <= LARGEST; percent += STEP)
        selector->addItem(QString("%1%").arg(percent));
    return selector;
}

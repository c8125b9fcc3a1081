// The voice in the preferences: which one speaks, how loud, how fast and how high.
#pragma once
#include "app/sound/voice.h"

#include <QWidget>
#include <array>

class QLabel;
class QListView;
class QSlider;
class QStringListModel;
class Speech;

class VoicePage : public QWidget {
    Q_OBJECT

public:
    VoicePage();

    void load(Speech&); // at once; the voices follow when the service has answered
    void apply();

signals:
    void checked(); // which has applied the voice

private:
    void showVoices(VoiceList const&);
    void showNoService();
    void check();

    Speech* m_pSpeech = nullptr;
    QLabel* m_pStatus;
    QWidget* m_pControls;
    QListView* m_pList;
    QStringListModel* m_pNames;
    std::array<QSlider*, 3> m_sliders;
    QString m_inUse; // the voice that speaks: not the stored one, if that is gone
};

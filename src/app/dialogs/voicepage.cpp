#include "app/dialogs/voicepage.h"

#include "app/sound/speech.h"
#include "app/start/look.h"

#include <QGridLayout>
#include <QLabel>
#include <QListView>
#include <QPushButton>
#include <QSlider>
#include <QStringListModel>
#include <cmath>

namespace {

struct Scale {
    char const *name, *label;
    double VoiceSettings::*value;
    int lowest, highest; // the highest stands for 1
};
constexpr Scale SCALES[] = {{"sldVolume", "Volume:", &VoiceSettings::volume, 0, 100},
                            {"sldRate", "Rate:", &VoiceSettings::rate, -10, 10},
                            {"sldPitch", "Pitch:", &VoiceSettings::pitch, -10, 10}};

// Cut toward zero, but 0.29 is 29, though it is a hair less.
int toSlider(double value, Scale const& scale) {
    constexpr double HAIR = 1e-6;
    return int(value * scale.highest + std::copysign(HAIR, value));
}

} // namespace

VoicePage::VoicePage()
    : m_pStatus(new QLabel)
    , m_pControls(new QWidget)
    , m_pList(new QListView)
    , m_pNames(new QStringListModel(this)) {
    m_pStatus->setObjectName("lblStatus");
    m_pList->setObjectName("lstVoices");
    m_pList->setModel(m_pNames);
    m_pList->setEditTriggers(QAbstractItemView::NoEditTriggers);
    m_pList->setUniformItemSizes(true); // there may be thousands
    m_pList->setSizePolicy(QSizePolicy::Expanding, QSizePolicy::Ignored);
    m_pList->setMinimumHeight(5 * fontMetrics().height());
    auto* const check = new QPushButton(nuvik::icon("speak"), tr("Check"));
    check->setObjectName("cmdCheck");
    check->setAutoDefault(false);
    connect(check, &QPushButton::clicked, this, &VoicePage::check);

    auto* const grid = new QGridLayout(m_pControls);
    grid->setContentsMargins(0, 0, 0, 0);
    grid->addWidget(new QLabel(tr("Voice:")), 0, 0, Qt::AlignTop);
    grid->addWidget(m_pList, 0, 1, 1, 2);
    grid->setRowStretch(0, 1);
    for (size_t i = 0; i < m_sliders.size(); ++i) {
        auto* const slider = m_sliders[i] = new QSlider(Qt::Horizontal);
        slider->setObjectName(SCALES[i].name);
        slider->setRange(SCALES[i].lowest, SCALES[i].highest);
        slider->setPageStep(SCALES[i].highest / 5);
        auto* const number = new QLabel("0");
        number->setAlignment(Qt::AlignRight | Qt::AlignVCenter);
        number->setMinimumWidth(fontMetrics().horizontalAdvance("100"));
        connect(slider, &QSlider::valueChanged, number, qOverload<int>(&QLabel::setNum));
        int const row = grid->rowCount();
        grid->addWidget(new QLabel(tr(SCALES[i].label)), row, 0);
        grid->addWidget(slider, row, 1);
        grid->addWidget(number, row, 2);
    }
    grid->addWidget(check, grid->rowCount(), 1, 1, 2, Qt::AlignRight);

    auto* const layout = new QVBoxLayout(this);
    layout->setContentsMargins(0, 0, 0, 0);
    layout->addWidget(m_pStatus);
    layout->addWidget(m_pControls, 1);
}

void VoicePage::load(Speech& speech) {
    m_pSpeech = &speech;
    connect(&speech, &Speech::voicesFound, this, &VoicePage::showVoices, Qt::UniqueConnection);
    connect(&speech, &Speech::serviceMissing, this, &VoicePage::showNoService, Qt::UniqueConnection);
    for (size_t i = 0; i < m_sliders.size(); ++i)
        m_sliders[i]->setValue(toSlider(speech.voice().*SCALES[i].value, SCALES[i]));
    m_pNames->setStringList({});
    m_pStatus->setText(tr("Looking for voices..."));
    m_pStatus->show();
    m_pControls->setEnabled(true);
    speech.askForVoices();
}

void VoicePage::showVoices(VoiceList const& voices) {
    m_pStatus->hide();
    m_pControls->setEnabled(true);
    m_pNames->setStringList(voices.names);
    m_inUse = voices.current;
    QModelIndex const row = m_pNames->index(voices.names.indexOf(m_inUse));
    m_pList->setCurrentIndex(row);
    m_pList->scrollTo(row, QAbstractItemView::PositionAtCenter);
}

void VoicePage::showNoService() {
    m_pStatus->setText(tr("No speech service answers on this computer."));
    m_pStatus->show();
    m_pControls->setEnabled(false);
}

void VoicePage::apply() {
    if (!m_pControls->isEnabled()) return;
    VoiceSettings voice = m_pSpeech->voice();
    for (size_t i = 0; i < m_sliders.size(); ++i)
        voice.*SCALES[i].value = double(m_sliders[i]->value()) / SCALES[i].highest;
    QModelIndexList const chosen = m_pList->selectionModel()->selectedIndexes();
    if (!chosen.isEmpty() && chosen.first().data() != m_inUse)
        voice.name = m_inUse = chosen.first().data().toString();
    m_pSpeech->setVoice(voice);
}

void VoicePage::check() {
    apply();
    m_pSpeech->speak(tr("Check my voice and if you like it select me"), true);
    emit checked();
}

#!/usr/bin/env bash
# Makes the sounds in resources/sounds/: short, and equally loud. Needs sox and lame.
set -euo pipefail
cd "$(dirname "$0")/../resources/sounds"
work=$(mktemp -d)
trap 'rm -r "$work"' EXIT
parts=0

# knock PITCH: a wooden piece set down. note PITCH SECONDS: a soft bell.
knock() {
    sox -Rn -r 44100 "$work/$((++parts)).wav" synth 0.11 sine "$1" synth 0.11 sine mix "$(($1 * 27 / 10))" \
        synth 0.11 pinknoise mix fade l 0 0.11 0.108 lowpass 2600
}
note() {
    sox -Rn -r 44100 "$work/$((++parts)).wav" synth "$2" sine "$1" synth "$2" sine mix "$(($1 * 2))" \
        synth "$2" sine mix "$1" fade l 0.004 "$2" "$(awk "BEGIN { print $2 * 0.9 }")"
}
slide() {
    sox -Rn -r 44100 "$work/$((++parts)).wav" synth 0.13 pinknoise band 900 500 fade t 0.05 0.13 0.02 gain -14
}
# save NAME: the parts since the last save, one after the other, all sounds at one mean level.
save() {
    local files=() level
    for ((i = 1; i <= parts; i++)); do files+=("$work/$i.wav"); done
    sox "${files[@]}" "$work/all.wav" gain -n -3
    level=$(sox "$work/all.wav" -n stats 2>&1 | awk '/^RMS lev dB/ { print $4 }')
    sox -R "$work/all.wav" -b 16 "$work/even.wav" gain -l "$(awk "BEGIN { print -19 - ($level) }")" pad 0 0.02
    lame --quiet -m m -b 64 "$work/even.wav" "$1.mp3"
    parts=0
}

knock 520; save beep5
knock 330; save move
slide; knock 330; save move_slide
knock 300; knock 210; save kills
note 233 0.12; note 185 0.2; save error
note 392 0.14; note 330 0.14; note 262 0.24; save oops
note 523 0.16; note 784 0.3; save hello
note 523 0.09; note 659 0.09; note 784 0.09; note 1047 0.28; save tada

pragma Singleton

import QtQuick

// The app's palette. The theme's colour is the platform's choice, and stands in Theme.
QtObject {
    // Words, from the strongest to the faintest.
    readonly property color text: "#333333"
    readonly property color softText: "#666666"
    readonly property color quietText: "#8a9099" // summaries, hints, and the signs beside them
    readonly property color faintText: "#999999" // times, places, what was read
    readonly property color fainterText: "#969696" // the same below a reply
    readonly property color placeholder: "#b4b4b4"
    // Signs that only adorn: arrows, and what stands for a missing picture.
    readonly property color faintSign: "#c3c8ce"
    readonly property color signOnBlack: "#5d646d"

    readonly property color link: "#428ad1"
    readonly property color action: "#007aff" // the buttons of alerts and sheets
    readonly property color warning: "#ff3b30"

    // Grounds.
    readonly property color ground: "#f4f5f7" // behind cards and forms
    readonly property color tableGround: "#e9ebef" // behind grouped rows and conversations
    readonly property color lightGround: "#f8f8f8" // where the reader writes
    readonly property color bar: "#fbfbfc" // bars, panels and alerts
    readonly property color pressed: "#eef0f2" // a white row under the finger
    readonly property color blank: "#eef0f2" // the place of a picture that is not there
    readonly property color disabled: "#e3e6ea"
    // Lie over other things.
    readonly property color toast: "#cc000000"
    readonly property color shade: "#80000000" // under white words on a picture
    readonly property color veil: "#66000000" // over a screen that waits for an answer

    // Lines, from the lightest to the strongest.
    readonly property color line: "#eceef1" // between rows
    readonly property color edge: "#e2e5e8" // where a bar or a block ends
    readonly property color outline: "#d5d9de" // round a field
    readonly property color strongLine: "#c8c8c8" // between buttons
}

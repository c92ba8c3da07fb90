import QtQuick

// A quiet sentence that explains a form.
Text {
    width: 280
    leftPadding: 2
    color: "#8a9099"
    font.pixelSize: 13
    lineHeight: 1.2
    wrapMode: Text.Wrap
}

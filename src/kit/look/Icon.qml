import QtQuick

// A glyph of the icon font, by its name ("arrow_back").
Text {
    property string glyph
    property real size: 24

    text: glyph
    textFormat: Text.PlainText
    font { family: "Material Icons"; pixelSize: size; hintingPreference: Font.PreferNoHinting }
    width: size
    height: size
    horizontalAlignment: Text.AlignHCenter
    verticalAlignment: Text.AlignVCenter
}

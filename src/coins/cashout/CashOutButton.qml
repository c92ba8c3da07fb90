import News.Core
import News.Coins

// The main button of a cash-out screen, in the host's colour.
FormButton {
    required property CashOutScreen screen

    palette.highlight: screen.buttonColor
}

/*
 * Holds the excuses for decks, full cards, revealed rewards and countdowns, none of them tied to a
 * place. Excuse.All collects them by reflection, and Excuse.Covers then checks only the
 * component's type and the field's name.
 */
using QuillmoorGames.Velk.Game.UI;
using QuillmoorGames.Velk.Game.UI.Controls;

namespace QuillmoorGames.Velk.Game.Tests.Looks;

static partial class Excuses
{
    /// <summary>
    /// With no call to In, Places stays empty and an entry holds in every scene and template. The
    /// deck menu's four fields are listed again in Collection with places, so narrowing that entry
    /// leaves this one as wide as before.
    /// </summary>
    public static readonly Excuse[] Cards =
    [
        Excuse.For<DeckSelectionViewModel>(
            "A deck that can only be chosen has no menu.",
            "deckCloneMenu",
            "cloneDeckButton",
            "editDeckButton",
            "shareDeckButton"
        ),
        Excuse.For<FullCardViewModel>("The tutorial lifts only the cards of a match.", "ftueDarkenShowAbove"),
        Excuse.For<RewardVisualAmountViewModel>(
            "A revealed reward has no multiplier.",
            "multiplierContainer",
            "multiplierText"
        ),
        Excuse.For<TimeRemainingViewModel>(
            "A countdown may be a bar without words.",
            "timeText",
            "timeString",
            "expiredString",
            "inactiveString"
        ),
    ];
}

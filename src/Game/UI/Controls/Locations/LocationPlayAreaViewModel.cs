using QuillmoorGames.Velk.Game.Locations;

namespace QuillmoorGames.Velk.Game.UI.Controls;

/// <summary>What pressing the play button will do.</summary>
public enum ButtonType
{
    Play,
    Enter,
    Claim,
    CreatePrivate,
    JoinPrivate,
    Rejoin,
}

/// <summary>The play button of a location.</summary>
public sealed class LocationPlayAreaModel
{
    public LocationPlayAreaModel() { }

    public LocationPlayAreaModel(BaseLocationMarkerData? marker)
    {
        Show = true;
        Level = marker?.LevelName;
        ButtonType =
            marker?.IsClaimable() == true ? ButtonType.Claim
            : marker?.LocationType == LocationType.Chronicles ? ButtonType.Enter
            : ButtonType.Play;
    }

    public LocationPlayAreaModel(bool joiningPrivateGame) =>
        (Show, ButtonType) = (true, joiningPrivateGame ? ButtonType.JoinPrivate : ButtonType.CreatePrivate);

    public bool Show { get; set; }
    public ButtonType ButtonType { get; set; }
    public string? Level { get; set; }
    public bool CanPlay { get; set; }
    public bool CanRejoin { get; set; }
    public bool DeckInvalid { get; set; }

    /// <summary>There is no connection to the server, which any match takes.</summary>
    public bool IsOffline { get; set; }

    /// <summary>It has been pressed, and the server has yet to answer.</summary>
    public bool IsStarting { get; set; }

    /// <summary>What an invalid deck lacks; 0 if something else is wrong with it.</summary>
    public int CardsMissing { get; set; }

    /// <summary>Given while the player has no life left to play with.</summary>
    public TimeRemainingModel? NextLife { get; set; }
    public Action? OnPlayPressed { get; set; }
}

/// <summary>The play button, which gives way to a notice while the deck cannot be played, or no life is left.</summary>
public sealed class LocationPlayAreaViewModel : ViewModel<LocationPlayAreaModel>
{
    public SceneObject? root;
    public Button? button;
    public LocaliseText? playLocText;
    public Button? deckInvalidButton;
    public LocaliseText? deckInvalidLocText;
    public LocalisedString? deckInvalidLocString;
    public LocalisedString? cardsMissingLocString;

    /// <summary>Asks the server all the same, which has the last word on lives.</summary>
    public Button? noLivesButton;
    public TimeRemainingViewModel? nextLife;
    public LocalisedString? playLocString;
    public LocalisedString? playLevelLocString;
    public LocalisedString? createPrivateLocString;
    public LocalisedString? joinPrivateLocString;
    public LocalisedString? enterLocString;
    public LocalisedString? claimLocString;
    public LocalisedString? rejoinLocString;
    public LocalisedString? startingLocString;
    public LocalisedString? offlineLocString;

    protected override void OnStart()
    {
        Forward(button, model => model.OnPlayPressed);
        Forward(noLivesButton, model => model.OnPlayPressed);
    }

    protected override void OnModelCleared() => root?.SetActive(false);

    protected override void OnModelChanged(LocationPlayAreaModel model)
    {
        root?.SetActive(model.Show);
        if (!model.Show)
            return;

        var isOutOfLives = model.NextLife is not null && !model.IsOffline;
        playLocText?.Set(LabelOf(model), model.Level);
        button?.SetActive(!model.DeckInvalid && !isOutOfLives);
        button?.Interactable = !model.IsStarting && (model.CanPlay || model.CanRejoin);
        noLivesButton?.SetActive(!model.DeckInvalid && isOutOfLives);
        noLivesButton?.Interactable = model.CanPlay;
        nextLife?.Model = model.NextLife;
        deckInvalidButton?.SetActive(model.DeckInvalid);
        deckInvalidLocText?.Set(
            model.CardsMissing > 0 ? cardsMissingLocString : deckInvalidLocString,
            model.CardsMissing
        );
    }

    LocalisedString? LabelOf(LocationPlayAreaModel model) =>
        model.ButtonType switch
        {
            _ when model.IsOffline => offlineLocString,
            _ when model.IsStarting => startingLocString,
            ButtonType.Enter => enterLocString,
            ButtonType.Claim => claimLocString,
            ButtonType.CreatePrivate => createPrivateLocString,
            ButtonType.JoinPrivate => joinPrivateLocString,
            ButtonType.Rejoin => rejoinLocString,
            _ => string.IsNullOrEmpty(model.Level) ? playLocString : playLevelLocString,
        };
}

namespace QuillmoorGames.Velk.Game.Match.Emotes;

/// <summary>The emotes that the two sides have just sent.</summary>
public sealed class DisplayEmotesModel
{
    public EmotesModel? PlayerEmote { get; set; }
    public EmotesModel? OpponentEmote { get; set; }
}

/// <summary>Plays each side's latest emote over the board.</summary>
public sealed class DisplayEmotesViewModel : AnimatedViewModel<DisplayEmotesModel>
{
    public EmotesViewModel? playerEmote;
    public EmotesViewModel? opponentEmote;

    protected override void OnModelChanged(DisplayEmotesModel model)
    {
        playerEmote?.Model = model.PlayerEmote;
        opponentEmote?.Model = model.OpponentEmote;
    }

    protected override async Task Transition(DisplayEmotesModel newModel)
    {
        await playerEmote.TransitionTo(newModel.PlayerEmote);
        await opponentEmote.TransitionTo(newModel.OpponentEmote);
        StoreModel(newModel);
    }
}

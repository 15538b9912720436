/*
 * Announces a round by queuing a timeline with the scene's playable director. The model works out
 * the round's number, whether it is the last or an extra one, and whether to show it at all.
 * Transition fills in the texts, queues the banner and completes at once, without waiting for it
 * to play. The queue entry carries the rest: it posts the sound at its start and hides the banner
 * when it is disposed of.
 */
using QuillmoorGames.Velk.Game.Match.State;
using QuillmoorGames.Velk.Game.Match.VFX;

namespace QuillmoorGames.Velk.Game.Match.Controls;

/// <summary>The round that a state is in, and whether it has just begun.</summary>
public sealed class NextTurnBannerModel
{
    public NextTurnBannerModel() { }

    public NextTurnBannerModel(GameModel game)
    {
        var state = game.State;
        Number = state.GetRoundNumberDisplayed();
        MaxRounds = state.GameTemplate.MaxRound;
        // With a MaxRounds of 6, round 6 is the last and round 7 an extra one, so the two flags
        // are never both set here.
        IsLastRound = Number == MaxRounds;
        IsExtraRound = Number > MaxRounds;

        // The last tutorial stage that gives a value for HideRound decides; stages that leave it
        // null are passed over. True, null, false therefore gives false, and no value at all
        // leaves the round visible.
        var hidden =
            state.FtueStage.Select(stage => stage.HideUI?.HideRound).LastOrDefault(hide => hide is not null) ?? false;
        Show =
            state is { SetupFinished: true, Phase: not GamePhase.FtueBeforeStart }
            && !hidden
            && game.ShouldShowRoundBanner();
    }

    public bool Show { get; init; }
    public int Number { get; init; }
    public int MaxRounds { get; init; }
    public bool IsLastRound { get; init; }
    public bool IsExtraRound { get; init; }
}

/// <summary>Announces each round, in its place among the match's effects.</summary>
public sealed class NextTurnBannerViewModel : AnimatedViewModel<NextTurnBannerModel>
{
    public List<LocaliseText> titleLocText = [];
    public List<Label> roundNumber = [];
    public List<Label> maxRounds = [];
    public SceneObject? roundNumbersObject;
    public TimelinePlayer? roundPlayableDirector;
    public LocalisedString? nextRoundLocString;
    public LocalisedString? finalRoundLocString;
    public LocalisedString? extraRoundLocString;
    public SoundEvent? beforeLastRoundAudio;
    public SoundEvent? lastRoundAudio;
    public SoundEvent? extraRoundAudio;

    [Inject(Optional = true)]
    IScenePlayableDirector? scenePlayableDirector = null;

    protected override void OnModelChanged(NextTurnBannerModel model)
    {
        roundNumber.ForEach(label => label.Text = $"{model.Number}");
        maxRounds.ForEach(label => label.Text = $"{model.MaxRounds}");
        titleLocText.ForEach(title => title.Set(AnnouncementOf(model).Title));
        roundNumbersObject?.SetActive(!model.IsLastRound && !model.IsExtraRound);
        if (!model.Show)
            HideBanner();
    }

    protected override Task Transition(NextTurnBannerModel newModel)
    {
        // A model with nothing to show hides the banner only if its timeline is not playing, so a
        // state that arrives during an announcement does not cut it short.
        if (newModel.Show)
        {
            OnModelChanged(newModel);
            QueueBanner(AnnouncementOf(newModel).Sound);
        }
        else if (roundPlayableDirector is { IsPlaying: false })
            HideBanner();

        StoreModel(newModel);
        return Task.CompletedTask;
    }

    (LocalisedString? Title, SoundEvent? Sound) AnnouncementOf(NextTurnBannerModel model) =>
        model.IsExtraRound ? (extraRoundLocString, extraRoundAudio)
        : model.IsLastRound ? (finalRoundLocString, lastRoundAudio)
        : (nextRoundLocString, beforeLastRoundAudio);

    void QueueBanner(SoundEvent? sound)
    {
        // Without a player or a director nothing is queued, and the sound is not heard either,
        // since only the queue entry posts it.
        if (roundPlayableDirector is not { } player || scenePlayableDirector is not { } director)
            return;

        player.SetActive(true);
        // Rewound because the same player serves every round and may still stand where its last
        // run ended.
        player.Time = 0;
        player.Evaluate();
        player.RebuildGraph();
        director.AddPlayableGraphEntry(
            director.MakePlayableGraphEntry(
                player,
                new() { BeforeStartAction = () => sound?.Post(this), DisposeAction = HideBanner }
            )
        );
    }

    void HideBanner() => roundPlayableDirector.OrNull()?.SetActive(false);
}

using QuillmoorGames.Velk.Game.Match.State;
using QuillmoorGames.Velk.Game.UI.Controls;

namespace QuillmoorGames.Velk.Game.Match.PostMatch;

/// <summary>How a match went and what it paid.</summary>
/// <param name="Won">Null for a draw.</param>
/// <param name="Coins">Counts up whenever a later model gives more, and is hidden if null; so is the experience.</param>
/// <param name="Counts">Whether it could pay anything.</param>
/// <param name="IsSeasonOver">Whether the season in which it counts has ended since it began.</param>
public sealed record MatchSummaryModel(
    bool? Won,
    WinReason Reason,
    int Score,
    int RivalScore,
    int? Coins,
    int? SeasonExperience,
    bool Counts = true,
    bool IsSeasonOver = false
)
{
    /// <summary>The result as the match gives it, which says nothing of what it pays.</summary>
    public MatchSummaryModel(GameModel game)
        : this(
            game.PlayerWon,
            game.State.EndState?.WinReason ?? WinReason.Invalid,
            game.PlayerTeam.State.TotalScore,
            game.OpponentTeam.State.TotalScore,
            Coins: null,
            SeasonExperience: null
        ) { }
}

/// <summary>Shows the score, and the earnings as they are counted.</summary>
public sealed class MatchSummaryViewModel : ViewModel<MatchSummaryModel>
{
    /// <summary>Stands over the score of a match that was won.</summary>
    public SceneObject? winnersHeading;
    public SceneObject? heading;

    /// <summary>Both name the score, or say how the match ended where the score did not decide it.</summary>
    public List<LocaliseText> headingTexts = [];
    public LocalisedString? scoreLocString;

    /// <summary>The talk of the town about a match that the score decided.</summary>
    public LocaliseText? talk;

    /// <summary>What there is to say of each ending. Where that is not always the same, the last digit of all points chooses.</summary>
    public Dictionary<(WinReason Reason, bool? Won), LocalisedString> reasons = [];
    public Label? score;
    public Label? rivalScore;

    /// <summary>Is over the winner's score.</summary>
    public SceneObject? crown;
    public SceneObject? rivalCrown;
    public NumberChangeViewModel? coins;
    public SceneObject? coinsContainer;
    public NumberChangeViewModel? seasonExperience;
    public SceneObject? seasonExperienceContainer;

    /// <summary>Heard at each step of the count.</summary>
    public SoundEvent? countingAudio;

    /// <summary>Heard as a count arrives.</summary>
    public SoundEvent? countedAudio;

    /// <summary>Takes the place of <see cref="countingAudio"/> unless the player has won.</summary>
    public SoundEvent? lesserCountingAudio;

    /// <summary>Takes the place of <see cref="countedAudio"/> unless the player has won.</summary>
    public SoundEvent? lesserCountedAudio;

    /// <summary>Says in place of the earnings why there are none.</summary>
    public SceneObject? unpaid;

    /// <summary>Says why the new season shows nothing of the earnings.</summary>
    public SceneObject? pastSeason;

    /// <summary>Ends as the last of the earnings is counted.</summary>
    public Task Counting { get; private set; } = Task.CompletedTask;

    protected override void OnModelChanged(MatchSummaryModel model)
    {
        winnersHeading?.SetActive(model.Won == true);
        heading?.SetActive(model.Won != true);
        crown?.SetActive(model.Won == true);
        rivalCrown?.SetActive(model.Won == false);
        var why = reasons.GetValueOrDefault((model.Reason, model.Won));
        var ending = model.Reason == WinReason.Strength ? null : why;
        headingTexts.ForEach(text => text.Set(ending ?? scoreLocString));
        talk?.Set(why, (model.Score + model.RivalScore) % 10);
        talk?.SetActive(ending is null && why is not null);
        score?.Text = $"{model.Score}";
        rivalScore?.Text = $"{model.RivalScore}";
        unpaid?.SetActive(!model.Counts);
        pastSeason?.SetActive(model is { Counts: true, IsSeasonOver: true });
        var sounds = model.Won == true ? (countingAudio, countedAudio) : (lesserCountingAudio, lesserCountedAudio);
        coinsContainer?.SetActive(model.Coins is not null);
        seasonExperienceContainer?.SetActive(model.SeasonExperience is not null);
        Counting = Wait.All(Count(coins, model.Coins, sounds), Count(seasonExperience, model.SeasonExperience, sounds));
    }

    static Task Count(NumberChangeViewModel? counter, int? earned, (SoundEvent? Tick, SoundEvent? End) sounds)
    {
        // The first count starts from nothing.
        if (counter is { Model.Number: 0 })
            counter.Model = Earned(0);
        return counter?.QueueModel(Earned(earned ?? 0)) ?? Task.CompletedTask;

        NumberChangeModel Earned(int amount) =>
            new(amount)
            {
                FormatString = "+{0:N0}",
                OnTickUpAudio = sounds.Tick,
                OnCountedUpAudio = sounds.End,
            };
    }
}

/*
 * Draws a team's score as two gauges and a number: what it has, and what it would have after
 * winning this round. The model turns scores into shares of the target. OnModelChanged writes them
 * straight to the parts and begins a new easing run, while Transition moves just the parts that
 * differ from the current model and stores the new one when they are done. OnCreated sets
 * direction and colour by side.
 */
using Games.Quillmoor.UIFramework;
using QuillmoorGames.Velk.Game.Match.State;
using QuillmoorGames.Velk.Game.UI.Controls;

namespace QuillmoorGames.Velk.Game.Match.Controls;

/// <summary>A team's way to the winning score: what it has, and what it would have by taking this round.</summary>
public sealed record ScoringWidgetSliderModel(int TotalScore, int PotentialScore, int TargetScore)
{
    public ScoringWidgetSliderModel(TeamModel team)
        : this(
            team.State.TotalScore,
            team.State.TotalScore + team.Game.State.RoundScore,
            team.Game.State.GameTemplate.RequiredScore
        ) { }

    /// <summary>
    /// The cast prevents integer division: 2 of 10 gives 0.2 instead of 0. The target must not be 0
    /// if the share is to be finite.
    /// </summary>
    public float TakenValue => (float)TotalScore / TargetScore;
    public float PotentialValue => (float)PotentialScore / TargetScore;
}

/// <summary>A team's score as a gauge that fills from its own edge of the board.</summary>
public sealed class ScoringWidgetSliderViewModel : AnimatedViewModel<ScoringWidgetSliderModel>
{
    public Slider? takenSlider;
    public Slider? potentialSlider;
    public NumberChangeViewModel? scoreNumber;
    public ParticleSystem? numberGainParticleSystem;
    public EasingUtils.CurveParams curve = new();
    public bool isPlayer;
    public Colour playerColour = Colour.White;

    readonly LatestRun easing = new();
    CancellationToken easingToken;

    public static IReadOnlyDictionary<string, ScoringWidgetSliderModel> StaticTestData =>
        new Dictionary<string, ScoringWidgetSliderModel> { ["Example"] = new(2, 5, 10) };

    protected override void OnCreated()
    {
        takenSlider?.Direction = isPlayer ? TrackDirection.BottomToTop : TrackDirection.TopToBottom;
        // This gauge is turned round by mirroring its fill, not through the slider's direction as
        // above.
        potentialSlider?.fill?.LocalScale = new(1, isPlayer ? -1 : 1, 1);
        foreach (var part in (ISceneNode?[])[takenSlider?.fill, potentialSlider?.fill, scoreNumber])
            part?.GetComponent<Image>()?.Colour = playerColour;
        numberGainParticleSystem?.StartColour = playerColour;
    }

    /// <summary>
    /// Starts with an empty gauge unless a model has already come; the target of 1 makes the share
    /// 0 / 1.
    /// </summary>
    protected override void OnStart() => Model ??= new(0, 0, 1);

    protected override void OnModelChanged(ScoringWidgetSliderModel model)
    {
        // Slide reads this token when it starts, so later slides belong to the run begun here.
        easingToken = easing.Begin();
        takenSlider?.Value = model.TakenValue;
        potentialSlider?.SetWithoutNotify(model.PotentialValue);
        scoreNumber?.Model = new(model.TotalScore);
    }

    protected override async Task Transition(ScoringWidgetSliderModel newModel)
    {
        List<Task> changes = [];
        // The slide starts from what the slider shows, not from the old model, so a gauge that
        // stopped halfway moves on without a jump.
        if (takenSlider is { } taken && Differs(Model?.TakenValue, newModel.TakenValue))
            changes.Add(Slide(taken.Value, newModel.TakenValue, value => taken.Value = value));
        if (potentialSlider is { } potential && Differs(Model?.PotentialValue, newModel.PotentialValue))
            changes.Add(Slide(potential.Value, newModel.PotentialValue, potential.SetWithoutNotify));
        if (scoreNumber is not null && Model?.TotalScore != newModel.TotalScore)
            changes.Add(scoreNumber.QueueModel(new(newModel.TotalScore)));

        // The changes were all started before this wait, so they run side by side.
        await Wait.All([.. changes]);
        StoreModel(newModel);
    }

    /// <summary>
    /// Having no shown value counts as a difference, so a first model also moves the gauges. The
    /// approximate test ignores rounding noise in the shares.
    /// </summary>
    static bool Differs(float? shown, float next) => shown is not { } value || !Maths.Approximately(value, next);

    /// <summary>
    /// A cancelled slide ends with a result instead of an exception, so Transition still goes on to
    /// store its model.
    /// </summary>
    Task<bool> Slide(float from, float to, Action<float> set) =>
        EasingUtils.Ease(curve, t => set(Maths.Lerp(from, to, t)), easingToken).SuppressCancellation();
}

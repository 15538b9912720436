/*
 * Checks the queue of a view model that animates from one model to the next. The tests queue or
 * assign Count models on a small Counter view, whose overrides write "animate", "show" and "set"
 * entries into a trace, and then compare the order of those entries. QueueModel returns a task the
 * engine can run until that model has had its turn, while assigning Model bypasses the animation.
 * The last test feeds the view from a container binding instead.
 */
namespace QuillmoorGames.Velk.Game.Tests.Framework;

public sealed class ModelQueueTests : IDisposable
{
    readonly TestEngine engine = new();
    readonly Counter view;

    public ModelQueueTests() => view = engine.Add(new Counter());

    public void Dispose() => engine.Dispose();

    [Fact]
    public void QueuedModelsAnimateOneAfterAnother()
    {
        view.QueueModel(new() { Value = 1 });
        var second = view.QueueModel(new() { Value = 2 });
        view.QueueModel(new() { Value = 3 });

        engine.Run(second);
        // The second task ends once model 2 is shown, although model 3 is still queued.
        Assert.Equal(2, view.Model.Value);

        engine.Until(() => !view.RunningQueue);
        Assert.Equal("animate 1, show 1, animate 2, show 2, animate 3, show 3", view.Trace);
    }

    [Fact]
    public void SettingAModelCancelsTheAnimationAndAppliesWhatWasQueued()
    {
        view.QueueModel(new() { Value = 1 });
        var last = view.QueueModel(new() { Value = 2 });

        // Assigning interrupts the one-second animation of model 1, so "show 1" is missing from
        // the trace. The 9 is applied first, and the queued 2 then follows without animation, well
        // within the 0.1 seconds allowed.
        view.Model = new() { Value = 9 };
        engine.Run(last, seconds: 0.1);

        Assert.Equal("animate 1, set 9, set 2", view.Trace);
    }

    [Fact]
    public void AFailedAnimationStillShowsItsModelAndTheQueueGoesOn()
    {
        engine.ExpectError("negative");
        // The negative value makes the animation throw after its wait. The error is logged, the
        // model is still shown, and the next one gets its turn.
        view.QueueModel(new() { Value = -1 });

        engine.Run(view.QueueModel(new() { Value = 2 }));

        Assert.Equal("animate -1, show -1, animate 2, show 2", view.Trace);
        Assert.False(view.RunningQueue);
    }

    [Fact]
    public void AModelIsTakenAfterNoneButAnEqualOneIsNot()
    {
        // Assigning null to a fresh view counts as a change and is traced with an empty value.
        // Count is a record, so the second model with the value 1 equals the first and is ignored.
        view.Model = null;
        view.Model = new() { Value = 1 };
        view.Model = new() { Value = 1 };

        Assert.Equal("set , set 1", view.Trace);
    }

    [Fact]
    public void ABindingFeedsItsViewFromTheContainer()
    {
        var counts = new BehaviorSubject<Count>(new() { Value = 4 });
        var bound = new Counter();
        engine.Application.Scenes.Load(
            new SceneTemplate(
                "Bound",
                scene =>
                {
                    // The id must match the binding name given to ViewModelBinding below, as that
                    // is how the view finds its stream.
                    scene.Bindings.Instance(new ObjectObservable<Count>(counts)).WithId("score");
                    scene.Add(
                        new SceneObject(
                            "Score",
                            bound,
                            new ViewModelBinding { viewModel = bound, bindingName = "score" }
                        )
                    );
                }
            )
        );

        engine.Step();
        counts.OnNext(new() { Value = 5 });

        Assert.Equal("set 4, set 5", bound.Trace);
    }

    sealed record Count
    {
        public int Value { get; init; }
    }

    sealed class Counter : BaseModelQueueViewModel<Count>
    {
        readonly List<string> trace = [];

        public string Trace => string.Join(", ", trace);
        public override IReadOnlyDictionary<string, Count> TestData { get; } = new Dictionary<string, Count>();

        protected override void OnModelChanged()
        {
            trace.Add($"set {Model?.Value}");
            base.OnModelChanged();
        }

        protected override void SetValue(Count nextModel) => trace.Add($"show {nextModel.Value}");

        protected override async Task TransitionToModel(Count newModel, CancellationToken token)
        {
            trace.Add($"animate {newModel.Value}");
            await Wait.Seconds(1, token);
            // Throwing after the wait makes the failure come from an animation already under way.
            ArgumentOutOfRangeException.ThrowIfNegative(newModel.Value);
        }
    }
}

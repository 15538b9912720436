/*
 * Loads a scene holding the match screen over a test engine, with the effects service and the
 * locators stubbed. A test builds a state with Turn, alters it through a callback, and hands it
 * over with Snap, Play or Begin. All three go through ModelOf, which pairs the new state with the
 * one handed over before it, so the order of calls decides which changes the screen sees.
 * Disposing the rig disposes the engine.
 */
using QuillmoorGames.Velk.Game.Ftue;
using QuillmoorGames.Velk.Game.Match;
using QuillmoorGames.Velk.Game.Match.Screens;
using QuillmoorGames.Velk.Game.Match.State;
using QuillmoorGames.Velk.Game.Match.VFX;
using QuillmoorGames.Velk.Game.Tests.Looks;
using QuillmoorGames.Velk.Scenes;

namespace QuillmoorGames.Velk.Game.Tests.Match;

/// <summary>The match screen's controls without the board, fed with states made by hand.</summary>
sealed class HudRig : IDisposable
{
    /// <summary>
    /// The state most recently handed over, null until the first; it becomes the previous state of
    /// the next model.
    /// </summary>
    GameState? shown;

    public HudRig()
    {
        var scene = new SceneTemplate(
            "Hud",
            scene =>
            {
                // The same stub is exposed as Effects, so a test can read back the calls that the
                // screen's controls made on it.
                scene.Bindings.Instance(Effects).As<IMatchVfxService>();
                scene.Bindings.Instance(Stub.Of<ISlotLocator>()).As<ISlotLocator>();
                scene.Bindings.Instance(Stub.Of<IHandCardLocator>()).As<IHandCardLocator>();
                scene.Bindings.Instance(Stub.Of<IBoardCardLocator>()).As<IBoardCardLocator>();
                scene.Bindings.Single<SummonTokenVfxController>();
                scene.Bindings.Single<ScenePlayableDirector>();
                scene.Bindings.Single<UIFocusService>();
                scene.Add(
                    Kit.Layer(Layers.Background, Kit.Backdrop()),
                    MatchHud.NoticesAbove(Screen),
                    MatchHud.Canvas(Screen, Kit.BareButton(Icons.Settings)).With(Screen)
                );
            }
        );
        Engine.Application.Scenes.Load(scene);
        Engine.Step(2);
    }

    /// <summary>
    /// Property initialisers run before the constructor body, so the engine, the screen and the
    /// stub exist by the time the scene is loaded.
    /// </summary>
    public TestEngine Engine { get; } = Studio.OpenWithServices();
    public MatchScreenViewModel Screen { get; } = new();
    public IMatchVfxService Effects { get; } = Stub.Of<IMatchVfxService>();

    /// <summary>What the player has planned so far.</summary>
    public SingleAction[]? Actions { get; set; }

    /// <summary>The player's turn in the first round, changed as the test needs.</summary>
    public static GameState Turn(Action<GameState>? change = null)
    {
        var state = GameState.TestData;
        (state.Phase, state.CurrentStake) = (GamePhase.Turns, 1);
        state.GameTemplate.MaxRound = 7;
        state.GameTemplate.Modifiers["rule"] = new();
        state.StaticGameState!.ResignAllowed = true;
        state.InputRequired = new()
        {
            Type = InputRequiredTypes.ChooseAction,
            Payloads = { [0] = new() { ChooseAction = new() { PossibleDeployment = { [0] = [new("slot")] } } } },
        };
        // Runs last, so a test can override any default above, for instance by setting
        // InputRequired to null.
        change?.Invoke(state);
        return state;
    }

    public MatchScreenModel Snap(GameState state, Action<MatchScreenModel>? wire = null)
    {
        // Assigns the model directly instead of awaiting a transition, which suits the starting
        // state of a test.
        var model = Screen.Model = ModelOf(state, wire);
        Engine.Advance(0.5);
        return model;
    }

    /// <summary>
    /// Only starts the transition: the caller must drive the engine, and can look at the screen
    /// midway. The state already counts as shown, even while the task is still pending.
    /// </summary>
    public Task Begin(GameState state, Action<MatchScreenModel>? wire = null) =>
        Screen.TransitionToModel(ModelOf(state, wire));

    public void Play(GameState state, Action<MatchScreenModel>? wire = null)
    {
        Engine.Run(Begin(state, wire));
        Engine.Advance(0.5);
    }

    public void Dispose() => Engine.Dispose();

    public static GameModel GameOf(GameState state, GameState? last, SingleAction[]? actions = null) =>
        new(state, last, 0, 1, "8c1f0e52-7b1d-4c55-9a53-2f6d3e0b7a41.local", null, new(), null, false, null)
        {
            Actions = actions,
        };

    MatchScreenModel ModelOf(GameState state, Action<MatchScreenModel>? wire)
    {
        // The model must be built before shown is replaced, or the state would be compared with
        // itself. The callback then wires the model before the screen receives it.
        var model = new MatchScreenModel(GameOf(state, shown, Actions), [], null, null, null);
        shown = state;
        wire?.Invoke(model);
        return model;
    }
}

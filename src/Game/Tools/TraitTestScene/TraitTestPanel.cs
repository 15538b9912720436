/*
 * Draws a developer's controls for playing single match effects on a test board. The fields keep
 * the chosen arguments between redraws, and a button reads them only when it is pressed, so a
 * repeated step uses the choices of that moment. Step folds the panel and remembers the action for
 * the Again button, while a plain Command does neither. The tool carries out the steps; the panel
 * reads the tool's State for its choices and adds to a hand there directly.
 */
using Newtonsoft.Json;
using QuillmoorGames.Velk.Game.Debug;
using QuillmoorGames.Velk.Game.Files;
using QuillmoorGames.Velk.Game.Match.State;
using QuillmoorGames.Velk.Game.Match.VFX.Tweening;
using QuillmoorGames.Velk.Game.Network;
using QuillmoorGames.Velk.Game.Playables.CameraShake;
using static QuillmoorGames.Velk.Game.TraitTestScene.TraitVisualTestTool;
using static QuillmoorGames.Velk.Game.Utils.CheatControls;

namespace QuillmoorGames.Velk.Game.TraitTestScene;

/// <summary>Collects the arguments of the trait tool's steps. It folds away while a step plays, and can repeat the last.</summary>
public sealed class TraitTestPanel : ToolPanel
{
    const float AgainButtonWidth = 32;
    const int MostPoints = 5;
    /// <summary>
    /// Names both the source and the trait of the abilities built here. The tool files the repeat
    /// count of an ability under this trait id.
    /// </summary>
    const string TraitId = "test";

    static readonly Colour Backdrop = Colour.Black.WithAlpha(0.8f);

    public required TraitVisualTestTool tool;

    CharacterRef source = new(PlayerTeam, 0);
    CharacterRef target = new(OpponentTeam, 0);
    string slot = "";
    int catalogueIndex;
    CardTrigger trigger = CardTrigger.Reveal;
    AbilitySourceType abilityType = AbilitySourceType.ChangeStats;
    int amount = 1;
    bool isPositive = true;
    bool isSteal;
    bool isProtected;
    bool wholeSide;
    bool resetAfter = true;
    bool forcesEffect;
    /// <summary>
    /// Null until a first step has been started, and the Again button is left out until then.
    /// </summary>
    Func<Task>? lastStep;

    GameState State => tool.State;
    string SavePath => Path.Combine(PersistentStore.InternalStorage, tool.GetStateSaveName() + ".json");
    /// <summary>
    /// Builds a new template at each read, so two reads give two objects with the same ID. Read it
    /// once where a single object is needed.
    /// </summary>
    CharacterTemplate CatalogueTemplate => new(tool.CardData.Value.GetAt(catalogueIndex).Value);

    /// <summary>
    /// Pairs each team's index with each of its card indexes. Teams of two cards and one card give
    /// (0, 0), (0, 1) and (1, 0).
    /// </summary>
    IEnumerable<CharacterRef> Cards =>
        State.Teams.SelectMany((team, id) => team.Cards.Select((_, card) => new CharacterRef(id, card)));

    /// <summary>
    /// With the whole side chosen, this takes the cards of the target's team that share the
    /// target's location, the target among them. It is worked out anew at each read, so it follows
    /// the state.
    /// </summary>
    List<CharacterRef> Targets =>
        wholeSide
            ?
            [
                .. Cards.Where(card =>
                    card.Team == target.Team && State.GetCardLocation(card) == State.GetCardLocation(target)
                ),
            ]
            : [target];

    /// <summary>
    /// Cards without a slot drop out, so this can be shorter than Targets, or empty, and the two
    /// must not be paired by index.
    /// </summary>
    List<string> TargetSlots => [.. Targets.Select(SlotOf).OfType<string>()];

    protected override void DrawHeading()
    {
        if (lastStep is not null)
            Command("Again", lastStep, AgainButtonWidth);
    }

    protected override void DrawControls()
    {
        Gui.Backdrop(Backdrop);
        // The scroll area stays open to the end of the method, so all the controls below are drawn
        // inside it.
        using var scroll = Gui.Scroll();
        DrawArguments();
        DrawEffectChoice();
        // These steps address a card by index, so they are disabled while the state has none. The
        // templates below stay outside this block, because adding a card to a hand is how an empty
        // state gets its first.
        using (Gui.Disabled(!Cards.Any()))
        {
            DrawAbilitySteps();
            DrawCardSteps();
        }

        DrawTemplates();
        DrawStateFile();
    }

    void DrawArguments()
    {
        // A null from Choice keeps the former selection, here and in the two lines below.
        source = Choice("Source", source, Cards, Describe) ?? source;
        target = Choice("Target", target, Cards, Describe) ?? target;
        slot = Choice("Slot", slot, State.BoardState.Slots.Keys) ?? slot;
        catalogueIndex = Stepper("New card", catalogueIndex, tool.FriendlyCardIds);
        trigger = Choice("Trigger", trigger, Enum.GetValues<CardTrigger>().Except([CardTrigger.Invalid]));
        abilityType = Choice(
            "Ability",
            abilityType,
            Enum.GetValues<AbilitySourceType>().Except([AbilitySourceType.Invalid])
        );
        amount = Choice("Amount", amount, Enumerable.Range(1, MostPoints));
        using (Gui.Row())
        {
            isPositive = Gui.Toggle(isPositive, "Positive");
            isSteal = Gui.Toggle(isSteal, "Steals");
            isProtected = Gui.Toggle(isProtected, "Protected");
        }

        using (Gui.Row())
        {
            wholeSide = Gui.Toggle(wholeSide, "Target's whole side");
            resetAfter = Gui.Toggle(resetAfter, "Reset after");
        }
    }

    void DrawEffectChoice()
    {
        var effects = tool.AssignedMatchVfxData.GroupDataByName("");
        tool.VfxOverride = Choice(
            "Effect id",
            tool.VfxOverride ?? "",
            effects.Keys.Order(),
            id => id == "" ? "Default" : id
        );
        using (Gui.Disabled(tool.VfxOverride is null))
            forcesEffect = Gui.Toggle(forcesEffect, "Play it in place of every effect");
        // Set again at each draw, so clearing the chosen effect also clears the forced one, even
        // while the toggle is still on. Of the entries grouped under one name, the first is used.
        tool.ForcedVfx =
            forcesEffect && tool.VfxOverride is { } id ? effects[id][0].MatchVfxMappingDataPair.Data : null;
        DrawShakePreview();
    }

    static void DrawShakePreview()
    {
        // The button calls the preview directly rather than through Step, so the panel stays open
        // and Again keeps its former step. The axis serves as the element index, so the shake
        // moves along that axis alone.
        using var row = Gui.Row();
        foreach (var axis in Enum.GetValues<WorldAxis>())
        {
            Gui.Label($"{axis}", axis.GetColour(), width: 8);
            if (Gui.Button("Shake"))
                CameraShakeInEditor.Preview(
                    Camera.Main,
                    new(Vector3.Zero.WithElement((int)axis, 0.3f), Time.Now, Duration: 0.25f, Swings: 3, Channels: 1)
                );
        }
    }

    void DrawAbilitySteps()
    {
        using (Gui.Row())
        {
            Step("Trigger succeeds", () => tool.PlayTriggerEffect(source.Team, source.Card, succeeded: true, trigger));
            Step("Trigger fails", () => tool.PlayTriggerEffect(source.Team, source.Card, succeeded: false, trigger));
            // The tool wants the number of repeats after the first play, so an amount of 1 gives 0
            // and an amount of 3 gives 2. Null in place of the targets means that no card gets a
            // protection.
            Step(
                "Use ability",
                () => tool.ActiveAbility(Ability(), isProtected ? Targets : null, tool.VfxOverride, amount - 1)
            );
        }

        using (Gui.Row())
        {
            // The state decides which of the two buttons is drawn, so a loaded state that is
            // already channelling offers the stop.
            if (tool.IsChannellingAbility())
                Step("Stop channelling", tool.ChannellingAbilityStop);
            else
                Step("Start channelling", () => tool.ChannellingAbilityStart(Channelling(), trigger));
            Step("Ability scores", () => Score(sourceType: ""));
            Step("Seat scores", () => Score(sourceType: "slot"));
            Step("Preview", Preview);
        }
    }

    void DrawCardSteps()
    {
        using (Gui.Row())
        {
            Step("Turn up", () => tool.RevealCard(target.Team, target.Card, show: true));
            Step("Turn down", () => tool.RevealCard(target.Team, target.Card, show: false));
            Step("Destroy", () => tool.PlayDestroy(Targets));
            Step("Defeat", () => tool.PlayDefeat(Targets));
            Step("Recall", () => tool.PlayReturnToHand(Targets));
        }

        using (Gui.Row())
        {
            // Takes the first cards of the source team's deck, up to the amount: a deck of 2 with
            // an amount of 5 gives 2. From an empty deck the list is empty, and the tool then does
            // nothing.
            Step(
                "Draw",
                () =>
                    tool.PlayDrawCard([
                        .. State
                            .Teams[source.Team]
                            .Deck.Take(amount)
                            .Select(card => new CharacterRef(source.Team, card)),
                    ])
            );
            Step("Move", () => tool.PlayMoveBoardCard(target, slot));
            Step("Summon", () => tool.PlaySummonToken(source.Team, source, [slot], resetAfter));
            Step("Transform", () => tool.TransformCards(source, Targets, CatalogueTemplate.ID, resetAfter));
        }
    }

    void DrawTemplates()
    {
        using var row = Gui.Row();
        // UseCatalogueCard runs before AddCard, which throws for a template that is not
        // registered. With an amount of 1, the index that AddCard returns is that of the one new
        // card, which joins the hand only through this Add. Nothing is pushed here; the change
        // waits for the button that shows the state.
        Command(
            "Add to hand",
            () => State.Teams[source.Team].Hand.Add(tool.AddCard(source.Team, UseCatalogueCard(), 1))
        );
        using var _ = Gui.Disabled(!Cards.Any());
        Command("Replace target", () => tool.SetCardTemplate(target.Team, target.Card, UseCatalogueCard()));
        Step("Replace its kind", () => tool.ChangeTemplate(TargetTemplateId(), CatalogueTemplate));
        Step("Remove its kind", () => tool.RemoveTemplate(TargetTemplateId()));

        string TargetTemplateId() => State.Teams[target.Team].Cards[target.Card].TemplateId;
    }

    void DrawStateFile()
    {
        using var row = Gui.Row();
        Step(tool.HasChanges ? "Show changes" : "Show state", tool.UpdateForPreVis);
        Command("Save state", Save);
        // The file is looked for at each draw, so the button becomes usable once a save has
        // written it.
        using (Gui.Disabled(!File.Exists(SavePath)))
            Step(
                "Load state",
                async () =>
                    tool.SetGameState(WireJson.Require<GameState>(await File.ReadAllTextAsync(SavePath).Tracked()))
            );
    }

    /// <summary>
    /// The step is stored before it starts, so Again offers it even if it fails. Use this for
    /// actions that should be watched with the panel folded, and Command for those that should
    /// leave it open.
    /// </summary>
    void Step(string caption, Func<Task> step) =>
        Command(
            caption,
            () =>
            {
                (IsOpen, lastStep) = (false, step);
                return step();
            }
        );

    async Task Save()
    {
        // Overwrites an earlier save of the same name. The notice is set after the write has
        // finished, so a failed write does not report success.
        await File.WriteAllTextAsync(SavePath, JsonConvert.SerializeObject(State, Formatting.Indented)).Tracked();
        Notice = $"Saved {SavePath}";
    }

    /// <summary>
    /// Registers the template only when its ID is new, since AddTemplate throws on a duplicate. A
    /// template already held under that ID is kept.
    /// </summary>
    string UseCatalogueCard()
    {
        var template = CatalogueTemplate;
        if (!tool.Templates.ContainsKey(template.ID))
            tool.AddTemplate(template);
        return template.ID;
    }

    string? SlotOf(CharacterRef card) => State.Teams[card.Team].GetCardSlotID(card.Card);

    /// <summary>
    /// Gives the slot for a card that has one and the location for any other, so that cards of one
    /// team can be told apart by place as well as by index.
    /// </summary>
    string Describe(CharacterRef card) =>
        $"{(card.Team == PlayerTeam ? "Player" : "Opponent")} {card.Card}: {SlotOf(card) ?? $"{State.GetCardLocation(card)}"}";

    /// <summary>
    /// Must give a new object each time, because starting a channelled ability writes its own trait
    /// id into the source.
    /// </summary>
    AbilitySource Source() =>
        new()
        {
            Character = source,
            SourceId = TraitId,
            TraitId = TraitId,
            Type = WireName(abilityType),
        };

    ActiveAbility Ability() =>
        new()
        {
            AbilitySource = Source(),
            StartPositions = [source],
            EndPositions = Targets,
            IsPositiveAction = isPositive,
            IsStealAction = isSteal,
            AffectedStat = StatType.Power,
        };

    /// <summary>
    /// Positions are slots here, unlike the card references of Ability. A source card without a
    /// slot falls back to the slot chosen in the panel.
    /// </summary>
    ChannellingAbility Channelling() =>
        new()
        {
            AbilitySource = Source(),
            StartPositions = [SlotOf(source) ?? slot],
            EndPositions = TargetSlots,
            AffectedTeamId = target.Team,
        };

    /// <summary>
    /// For a whole side, each occupied target slot contributes the amount: 2 points over three
    /// slots make 6. With no such slot, or a single target, the amount counts once. The points go
    /// to the source's team, not the target's.
    /// </summary>
    Task Score(string sourceType)
    {
        var increment = MakeScoreIncrement(
            amount,
            SlotOf(source) ?? slot,
            source,
            wholeSide ? TargetSlots : null,
            sourceType
        );
        return tool.PushScoreIncrements([increment], [source.Team]);
    }

    /// <summary>Dragging a card from the hand then shows it.</summary>
    Task Preview()
    {
        // Replaces any earlier preview. Affected cards that have no slot are still listed, but
        // only slots get a stat change entry.
        tool.PreVis = new()
        {
            AffectedCharacters = Targets,
            TargetPositions = TargetSlots.ConvertAll(id => new PreVisSlot
            {
                Type = PreVisSlot.TypeStatChange,
                Team = target.Team,
                SlotId = id,
                IsPositive = isPositive,
                IsNegative = !isPositive,
            }),
        };
        return tool.UpdateForPreVis();
    }
}

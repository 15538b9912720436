namespace QuillmoorGames.Velk.Game.Match.State;

/// <summary>One board slot within a <see cref="GameModel"/>. The team models fill in its cards and flags.</summary>
public sealed class SlotModel
{
    public SlotModel(GameModel game, string slotId, BoardSlot boardSlot)
    {
        Game = game;
        SlotID = slotId;
        State = boardSlot;
        DisplayID =
            game.PlayerIndex == 0
                ? slotId
                : game.State.StaticGameState?.GameTemplate.BoardLayout.Slots.Find(slot => slot.ID == slotId)?.DisplayID
                    ?? "";
        BoardVisuals = new(boardSlot.BoardVisual);
        IsPlayerSupported = boardSlot.HasSupport(game.PlayerIndex);
    }

    public GameModel Game { get; }
    public BoardSlot State { get; }

    /// <summary>The cards held here, team 0 first.</summary>
    public List<SlotCardReference> Cards { get; } = [];
    public List<SlotCardReference> PendingCards { get; } = [];
    public List<SlotCardReference> LeavingCards { get; } = [];
    public string SlotID { get; }

    /// <summary>The slot that this one looks like from the player's side.</summary>
    public string DisplayID { get; }
    public BoardVisualModel BoardVisuals { get; }
    public PreVisModel? PreVis { get; set; }
    public Vector2Int? Position { get; set; }

    /// <summary>Some playable card has an option here.</summary>
    public bool ValidPlace { get; set; }

    /// <summary>The dragged card may be dropped here.</summary>
    public bool CanPlace { get; set; }
    public bool CanOpponentPlace { get; set; }

    /// <summary>The dragged card is over this slot, and may be dropped.</summary>
    public bool Placing { get; set; }

    /// <summary>The dragged card is over this slot, and may not be dropped.</summary>
    public bool InvalidPlacing { get; set; }

    /// <summary>The blockers that explain a refused drop.</summary>
    public List<SupportBlocker>? SupportBlockers { get; set; }
    public bool CanBeSelected { get; set; }
    public bool IsSelected { get; set; }
    public bool IsPlayerSupported { get; }

    public List<SlotCardReference> GetCardsForTeam(int teamIndex) => Cards.FindAll(card => card.TeamIndex == teamIndex);
}

/// <summary>A card as a slot knows it.</summary>
public sealed class SlotCardReference(SlotModel slot, int team, int card)
{
    public SlotModel Slot { get; } = slot;
    public int TeamIndex { get; } = team;
    public int CardIndex { get; } = card;
    public CharacterModel Card => Slot.Game.Teams[TeamIndex].Cards[CardIndex];
}

/// <summary>The effects shown on a slot.</summary>
public sealed class BoardVisualModel
{
    public BoardVisualModel() => Effects = [];

    public BoardVisualModel(BoardVisual? visuals) =>
        Effects = visuals?.Effects.ConvertAll(effect => new BoardEffectModel(effect));

    public List<BoardEffectModel>? Effects { get; }
}

/// <summary>One effect on a slot, and whether it is good for the card there.</summary>
public sealed class BoardEffectModel(BoardEffect effect)
{
    public string? Source { get; } = effect.Source;
    public bool IsPositive { get; } = effect.IsPositive || effect.InfluenceValue > effect.ManaValue;
}

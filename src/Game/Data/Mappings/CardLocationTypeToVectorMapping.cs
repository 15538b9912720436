using Games.Quillmoor.Mappings;
using QuillmoorGames.Velk.Game.UI.Controls;

namespace QuillmoorGames.Velk.Game.Data.Mappings;

/// <summary>How large a card's figures are, by where the card is shown.</summary>
public sealed class CardLocationTypeToVectorMapping : BaseMapping<CardLocationType, Vector3>;

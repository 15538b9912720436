namespace QuillmoorGames.Velk.Game.Data.Mappings;

/// <summary>What a player can say in a match. The number is what travels.</summary>
public enum Emote
{
    GoodGame = 0,
    Quillmoor = 1,
    Wow = 2,
    ComeOn = 3,
    Hello = 4,
    NicePlay = 5,
    NotGood = 6,
    VisualHappy = 7,
    VisualSad = 8,
    VisualAngry = 9,
    VisualOops = 10,
    VisualHeart = 11,
}

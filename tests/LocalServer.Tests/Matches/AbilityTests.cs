/*
 * Plays short scripted matches and compares what is left on the table, written as text, with the
 * result that each row expects. A row goes from CardCases or PlaceCases through a theory to Check,
 * which has Table.Played play the moves of both sides and then describes the teams through SideOf
 * and NameOf. Card rows are played without a location ability; place rows name the one to use.
 */
using QuillmoorGames.Velk.LocalServer.Content;
using QuillmoorGames.Velk.LocalServer.Matches.Rules;

namespace QuillmoorGames.Velk.LocalServer.Tests.Matches;

/// <summary>What cards and places do, in their plain cases and in the awkward ones.</summary>
public sealed class AbilityTests
{
    /// <summary>My rounds | my rival's => the influence that is left on the board, the hand in brackets, and the score.</summary>
    const string Cards = """
        Bellows Boy@GruntMid, Assayer@OfficerMid / Assayer@GruntMid | => Assayer 2, Assayer 2
        Bellows Boy@GruntMid, Motley Fool@OfficerMid | => Bellows Boy 1, Motley Fool 5
        Lamplighter@GruntMid, Motley Fool@GruntLeft / Lamplighter@GruntMid | => Motley Fool 9, Lamplighter 3
        Powder Mistress@GruntMid | Assayer@GruntMid, Nailmaker@OfficerMid, Nailmaker@GruntLeft => Powder Mistress 6 | Nailmaker 4, Assayer 0, Nailmaker 1
        Assayer@GruntLeft, Foundry Marshal@GruntMid | => Assayer 2, Foundry Marshal 9, Forge Hand 3
        Assayer@GruntMid, Assayer@OfficerMid, Toll Keeper@Prince / Toll Keeper@GruntLeft | => Toll Keeper 3, Assayer 2, Assayer 2, Toll Keeper 3, 9:0
        Notary@GruntMid, Assayer@GruntLeft | / Powder Mistress@GruntLeft, Fan Dancer@GruntRight => Assayer 2, Notary 5 | Powder Mistress 6, Fan Dancer 3
        Hanging Judge@GruntMid | Assayer@GruntMid => Hanging Judge 6 | Assayer 2
        Assayer@GruntMid, Assayer@OfficerMid, Kennel Girl@Prince / Kennel Girl@GruntMid | => Kennel Girl 4, Assayer 2, Kennel Girl 4, Hound 2, 8:0
        Assayer@GruntMid, Owl Widow@GruntLeft | / Rooftop Shot@GruntMid => Owl Widow 9 | Rooftop Shot 4
        Chimney Sweep@GruntMid | / The Grey Sister@GruntMid => (Shadow) | The Grey Sister 8
        / Chimney Sweep@GruntMid | / The Grey Sister@GruntMid => The Grey Sister 8
        Assayer@GruntMid, Assayer@OfficerMid, Alley Knife@Prince | Assayer@GruntMid, Assayer@OfficerMid, Nailmaker@Prince => Assayer 2, Assayer 2, Alley Knife 3 | Assayer 2, Assayer 2, 3:0
        Assayer@GruntMid, Assayer@OfficerMid, Alley Knife@Prince | Assayer@GruntMid, Assayer@OfficerMid / Nailmaker@Prince => Assayer 2, Assayer 2 | Assayer 2, Assayer 2, Nailmaker 4, 3:3
        Nailmaker@GruntMid / / Assayer@GruntMid / / Gravedigger@GruntMid | Powder Mistress@GruntMid / Rooftop Shot@GruntLeft / / Rooftop Shot@GruntRight => Gravedigger 5, (Nailmaker) | Rooftop Shot 4, Powder Mistress 6, Rooftop Shot 4
        Rooftop Shot@GruntMid | Nailmaker@GruntLeft => Rooftop Shot 4 | Nailmaker 4
        Flower Seller@GruntMid / Assayer@GruntMid, Assayer@GruntLeft | => Assayer 2, Assayer 4
        Flower Seller@GruntMid / / Assayer@GruntLeft | / The Grey Sister@GruntMid => Assayer 4 | The Grey Sister 8
        Prima Donna@GruntMid | / The Grey Sister@GruntMid => (Prima Donna) | The Grey Sister 8
        Assayer@GruntMid, Rum Runner@OfficerMid / Rum Runner@OfficerMid | => Assayer 2, Rum Runner 3, Rum Runner 3, 4:0
        Assayer@GruntMid, Assayer@OfficerMid, Harbour Pilot@Prince | Assayer@GruntMid, Assayer@OfficerMid, Nailmaker@Prince => Assayer 2, Assayer 2, Harbour Pilot 7 | Assayer 2, Assayer 2, Nailmaker 4, 3:2
        Assayer@GruntMid, Assayer@OfficerMid, Maud the Anvil@Prince | Assayer@GruntMid, Assayer@OfficerMid, Quiet Duellist@Prince => Assayer 2, Assayer 2, Maud the Anvil 9 | Assayer 2, Assayer 2, 3:0
        / Assayer@GruntMid, Assayer@OfficerMid, Maud the Anvil@Prince | / Assayer@GruntMid, Assayer@OfficerMid, Quiet Duellist@Prince => Assayer 2, Assayer 2, Maud the Anvil 9 | Assayer 2, Assayer 2, 3:0
        """;

    /// <summary>
    /// The part before the first colon is a key of Rulebook.Locations, and the rest is written as
    /// in Cards, with "masked" before a masked card. In the second row a single Kennel Girl is
    /// played under great_forge, and the board must then hold Kennel Girl 4 and Hound 4.
    /// </summary>
    const string Places = """
        great_forge: Assayer@GruntMid, Motley Fool@OfficerMid, Assayer@Prince | => Assayer 2, Motley Fool 7, Assayer 2, 3:0
        great_forge: Kennel Girl@GruntMid | => Kennel Girl 4, Hound 4
        exchange: Assayer@GruntLeft, Assayer@OfficerLeft, Assayer@LieutenantLeft | => Assayer 2, Assayer 2, Assayer 2, 3:0
        wild_gardens: Assayer@GruntMid, Assayer@OfficerMid | => Assayer 3, Assayer 2
        old_palace: Assayer@GruntMid, Assayer@OfficerMid, Tally Clerk@Prince / Lamplighter@OfficerMid | => Assayer 4, Lamplighter 3, Tally Clerk 1, 6:0
        old_palace: Assayer@GruntMid, Notary@OfficerMid, Nailmaker@Prince | => Assayer 2, Notary 5, Nailmaker 4, 3:0
        bell_of_rising_water: Assayer@GruntMid, Assayer@OfficerMid, Assayer@Prince | => Assayer 2, Assayer 2, Assayer 1, 3:0
        bell_of_the_guard: Assayer@GruntMid, Assayer@OfficerMid | => Assayer 3, Assayer 2
        tolling_bell: Assayer@GruntMid, Assayer@OfficerMid, Assayer@Prince | Assayer@GruntMid, Assayer@OfficerMid / Assayer@Prince => Assayer 2, Assayer 2 | Assayer 2, Assayer 2, Assayer 5, 3:3
        masque_theatre: Assayer@GruntMid, Kennel Girl@GruntLeft, Nailmaker@OfficerMid / Assayer@OfficerMid | => Kennel Girl 4, Assayer 2, masked Hound 2, masked Assayer 2
        masque_theatre: Assayer@GruntMid, Assayer@OfficerMid, Nailmaker@Prince / Assayer@opponent_OfficerMid | Assayer@GruntMid, Corsair Captain@OfficerMid / => Assayer 2, masked Assayer 2, Nailmaker 4 | Assayer 2, Corsair Captain 10, 6:2
        masque_theatre: Assayer@GruntMid, Assayer@OfficerMid, Maskmaker@Prince | Assayer@GruntMid, Nailmaker@OfficerMid => Assayer 2, masked Assayer 2, Maskmaker 6 | Assayer 2, masked Understudy 2, 3:0
        masque_theatre: Duchess of Mirrors@GruntMid | Assayer@GruntMid, Nailmaker@OfficerMid => Duchess of Mirrors 7 | Assayer 2, (Nailmaker)
        bell_in_the_fog: Assayer@GruntLeft, Rum Runner@OfficerLeft | => Assayer 2, masked Rum Runner 3, 2:0
        bell_in_the_fog: Assayer@GruntLeft, Assayer@OfficerLeft, Nailmaker@LieutenantLeft | Assayer@GruntLeft, Assayer@OfficerLeft / Harbour Pilot@LieutenantLeft => Assayer 2, Assayer 2, Nailmaker 4 | Assayer 2, Assayer 2, masked Harbour Pilot 7, 5:2
        """;

    /// <summary>
    /// The raw string has no line break after its last row, so the split yields no empty case. A
    /// carriage return left at the end of a row is trimmed in Check.
    /// </summary>
    public static TheoryData<string> CardCases => [.. Cards.Split('\n')];
    public static TheoryData<string> PlaceCases => [.. Places.Split('\n')];

    [Theory]
    [MemberData(nameof(CardCases))]
    public void ACardDoesWhatItSays(string line) => Check(line, ability: null);

    /// <summary>
    /// The cut is at the first colon because a score contains one too: a great_forge row that ends
    /// in "3:0" gives the key great_forge and keeps its score in the text to compare.
    /// </summary>
    [Theory]
    [MemberData(nameof(PlaceCases))]
    public void APlaceDoesWhatItSays(string line) =>
        Check(line[(line.IndexOf(':') + 1)..], Rulebook.Locations[line[..line.IndexOf(':')]]);

    static void Check(string line, Ability? ability)
    {
        // The split at "=>" comes first, since "|" parts the sides in the moves and in the result
        // alike. The moves need their "|" even if the rival does nothing, or moves[1] is out of
        // range.
        var parts = line.Split("=>");
        var moves = parts[0].Split('|');
        var table = Table.Played(moves[0], moves[1], setup => setup with { LocationAbility = ability });

        // A team with nothing on the board or in hand is left out along with its separator. Where
        // a row expects only "The Grey Sister 8", that side is the rival's and mine is empty.
        var sides = table.State.Teams.Select(SideOf).Where(side => side != "");
        // A score of 0:0 is not written, so a row without a score still asserts 0:0. Any other
        // score follows the last side, whichever side that is, as in "Rum Runner 3, 4:0".
        var score = table.Score == (0, 0) ? "" : $", {table.Score.Item1}:{table.Score.Item2}";
        Assert.Equal(parts[1].Trim(), string.Join(" | ", sides) + score);
    }

    /// <summary>
    /// Cards on the board come first, with their influence, then the hand in brackets without it,
    /// as in "Gravedigger 5, (Nailmaker)". Rows must keep the order that OnBoard and In give,
    /// because the texts are compared whole.
    /// </summary>
    static string SideOf(Team team) =>
        string.Join(
            ", ",
            team.OnBoard()
                .Select(card => $"{(card.Masked ? "masked " : "")}{NameOf(card)} {card.Influence}")
                .Concat(team.In(Zone.Hand).Select(card => $"({NameOf(card)})"))
        );

    /// <summary>
    /// Cards that nobody played, such as Hound or Forge Hand, are looked up here as well, so they
    /// need their entry in the catalogue too.
    /// </summary>
    static string NameOf(Card card) => Catalogue.Characters[card.Rules.Id].Name;
}

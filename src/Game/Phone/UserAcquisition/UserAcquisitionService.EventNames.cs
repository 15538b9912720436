/*
 * Maps a milestone number to the token of its attribution event. The lookups answer for exact
 * milestones, so the caller has to try every number that the player passed, not just the last one.
 */
namespace QuillmoorGames.Velk.Game.UserAcquisition;

public sealed partial class UserAcquisitionService
{
    /// <summary>The token of each event, as the configuration gives it. An event without one is not tracked.</summary>
    public sealed class AdjustEventNames
    {
        public string? Login { get; init; }
        public string? Tutorial { get; init; }
        public string? TutorialComplete { get; init; }
        public string? CollectionLevel10 { get; init; }
        public string? CollectionLevel25 { get; init; }
        public string? CollectionLevel50 { get; init; }
        public string? CollectionLevel75 { get; init; }
        public string? CollectionLevel100 { get; init; }
        public string? CollectionLevel150 { get; init; }
        public string? CollectionLevel200 { get; init; }
        public string? Rank10 { get; init; }
        public string? Rank20 { get; init; }

        /// <summary>
        /// Level 25 gives CollectionLevel25, while 24 and 26 give null. A milestone with no
        /// configured token also gives null, and Track skips both cases alike.
        /// </summary>
        public string? OfCollectionLevel(int level) =>
            level switch
            {
                10 => CollectionLevel10,
                25 => CollectionLevel25,
                50 => CollectionLevel50,
                75 => CollectionLevel75,
                100 => CollectionLevel100,
                150 => CollectionLevel150,
                200 => CollectionLevel200,
                _ => null,
            };

        /// <summary>
        /// Ranks 10 and 20 are the milestones here. A new one needs a property above and a case in
        /// this switch, or it goes untracked.
        /// </summary>
        public string? OfRank(int rank) =>
            rank switch
            {
                10 => Rank10,
                20 => Rank20,
                _ => null,
            };
    }
}

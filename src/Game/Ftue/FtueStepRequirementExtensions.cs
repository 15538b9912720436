/*
 * Decides whether a list of requirements holds, given the parameters set through the tutorial
 * service. PassesRequirements walks the list and leaves the single comparison to
 * PassesRequirement, where the requirement's type picks both the comparison and the runtime type
 * its parameter must have.
 */
using static QuillmoorGames.Velk.Game.Data.Consts.FtueStepRequirementTypes;

namespace QuillmoorGames.Velk.Game.Ftue;

/// <summary>Tests a step's requirements against the parameter named after each. A missing or mistyped parameter fails the test.</summary>
public static class FtueStepRequirementExtensions
{
    /// <summary>
    /// A null or empty list passes. Invert flips a single result, so an inverted requirement passes
    /// while its parameter is missing, and an inverted one of an unknown type fails.
    /// </summary>
    public static bool PassesRequirements(
        this IEnumerable<FtueStepRequirement>? requirements,
        GenericParameters parameters
    ) => requirements?.All(requirement => requirement.PassesRequirement(parameters) != requirement.Invert) ?? true;

    /// <summary>A requirement of an unknown type always passes.</summary>
    public static bool PassesRequirement(this FtueStepRequirement requirement, GenericParameters parameters)
    {
        var value = parameters.GetValueOrDefault(requirement.Type ?? "");
        // The patterns match exact runtime types: a count stored as a long fails. Both number
        // bounds are inclusive, so a count of 3 passes CardCountMin 3 as well as CardCountMax 3.
        return requirement.Type switch
        {
            CardUpgradableInFullscreen => value is string text
                && (string.IsNullOrEmpty(requirement.StringValue) || requirement.StringValue == text),
            CollectionLevelClaimable or CollectionLevelClaimedOrClaimable or CollectionLevelClaimed => value
                is IEnumerable<int> numbers
                && numbers.Contains((int)requirement.NumberValue),
            CardInDeck
            or TaskIsClaimable
            or SeasonRewardIsClaimable
            or SeasonRewardIsClaimedOrClaimable
            or SeasonRewardIsClaimed => value is IEnumerable<string> texts && texts.Contains(requirement.StringValue),
            CardCountMin or CurrentRank => value is int number && number >= requirement.NumberValue,
            CardCountMax => value is int number && number <= requirement.NumberValue,
            CurrentMatchWon or PlayerStaked or OpponentStaked or OpponentStakePending => value is bool flag
                && flag == requirement.BooleanValue,
            _ => true,
        };
    }
}

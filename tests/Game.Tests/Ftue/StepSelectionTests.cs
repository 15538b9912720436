/*
 * Checks how the next tutorial step is chosen, using parsed configuration and no engine. The first
 * test sets single requirements against a parameter; the second follows a small configuration as
 * rank and completed steps change. Both read their JSON through WireJson, which accepts the
 * unquoted names and single quotes used here.
 */
using QuillmoorGames.Velk.Game.Ftue;
using QuillmoorGames.Velk.Game.Network;

namespace QuillmoorGames.Velk.Game.Tests.Ftue;

public class StepSelectionTests
{
    const string Hub = "/frontend";

    /// <summary>
    /// The rows mark the edges. A maximum of 10 includes 10, the text "4" does not count as a rank,
    /// and a missing rank passes when inverted. The value 3.9 matches level 3, so its fraction is
    /// cut off and not rounded. An unknown type does not block a step.
    /// </summary>
    [Theory]
    [InlineData("type: 'card_count_max', number_value: 10", 10, true)]
    [InlineData("type: 'card_count_max', number_value: 10", 11, false)]
    [InlineData("type: 'current_rank', number_value: 3", 2, false)]
    [InlineData("type: 'current_rank', number_value: 3", "4", false)]
    [InlineData("type: 'current_rank', invert: true", null, true)]
    [InlineData("type: 'collection_level_claimed', number_value: 3.9", new[] { 3 }, true)]
    [InlineData("type: 'card_in_deck', string_value: 'b'", new[] { "a", "b" }, true)]
    [InlineData("type: 'card_upgradable_in_fullscreen'", "any", true)]
    [InlineData("type: 'player_staked', boolean_value: false", null, false)]
    [InlineData("type: 'unheard_of'", null, true)]
    public void ARequirementTestsTheParameterOfItsName(string members, object? parameter, bool passes)
    {
        // The doubled braces of the interpolated string come out as one literal pair around the
        // members.
        var requirement = WireJson.Require<FtueStepRequirement>($"{{{members}}}");
        var parameters = new GenericParameters { [requirement.Type!] = parameter };

        Assert.Equal(passes, new[] { requirement }.PassesRequirements(parameters));
    }

    [Fact]
    public void AStepThatCompletesItselfUnlocksTheNextOnlyOnceTheServerListsIt()
    {
        var config = WireJson.Require<FtueConfig>(
            """
            {ftue_steps: [
                {id: 'climb', complete_when: [{type: 'current_rank', number_value: 1}], valid_navigation_urls: ['/frontend']},
                {id: 'shop', valid_navigation_urls: ['/shop']},
                {id: 'reward', required_steps: ['climb'], valid_navigation_urls: ['/frontend']}
            ]}
            """
        );
        var ranked = new GenericParameters { ["current_rank"] = 1 };

        Assert.Equal("climb", config.GetNextFtueStep(new(), Hub, [], out _)?.Id);
        // At rank 1 "climb" counts as done and is reported as unneeded. There is still no next
        // step: "shop" belongs to another address, and "reward" needs "climb" in the server's
        // completed list, which is empty.
        Assert.Null(config.GetNextFtueStep(new(), Hub, ranked, out var unneeded));
        Assert.Equal(["climb"], unneeded);
        Assert.Equal("reward", config.GetNextFtueStep(new() { StepsCompleted = ["climb"] }, Hub, ranked, out _)?.Id);
    }
}

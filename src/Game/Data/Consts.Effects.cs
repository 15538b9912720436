/*
 * Gives match effects two shared vocabularies: triggers that travel in JSON as text, and the
 * string keys of an effect's parameters. StringEnumConverter writes a trigger as its EnumMember
 * text, so a C# member can be renamed without touching the data, while a change to the text breaks
 * data that holds the old one. A text that it does not know makes reading fail. The keys are
 * compile-time constants, so an assembly that uses one carries a copy and must be rebuilt when the
 * value changes.
 */
using System.Runtime.Serialization;
using Newtonsoft.Json;
using Newtonsoft.Json.Converters;

namespace QuillmoorGames.Velk.Game.Data;

public static partial class Consts
{
    /// <summary>The kinds of event that play a match effect.</summary>
    [JsonConverter(typeof(StringEnumConverter))]
    public enum VFXTriggerTypes
    {
        /// <summary>
        /// Zero is also what an unset field of this type holds, so a trigger missing from the JSON
        /// reads as Invalid unless the field has another default.
        /// </summary>
        [EnumMember(Value = "invalid")]
        Invalid = 0,

        [EnumMember(Value = "reveal")]
        Reveal = 1,

        [EnumMember(Value = "return_to_hand")]
        ReturnToHand = 2,

        [EnumMember(Value = "summon_token")]
        SummonToken = 3,

        [EnumMember(Value = "destroy")]
        Destroy = 4,

        [EnumMember(Value = "defeat")]
        Defeat = 5,

        [EnumMember(Value = "channelling")]
        Channelling = 6,

        [EnumMember(Value = "buff")]
        Buff = 7,

        [EnumMember(Value = "nerf")]
        Nerf = 8,

        [EnumMember(Value = "steal")]
        Steal = 9,

        [EnumMember(Value = "terror")]
        Terror = 10,

        [EnumMember(Value = "back_up")]
        BackUp = 11,

        [EnumMember(Value = "dragging")]
        Dragging = 12,

        [EnumMember(Value = "placed_and_pending")]
        PlacedAndPending = 13,

        [EnumMember(Value = "trigger_success")]
        TriggerSuccess = 14,

        [EnumMember(Value = "trigger_failed")]
        TriggerFailed = 15,

        [EnumMember(Value = "conflict_result")]
        ConflictResult = 16,

        [EnumMember(Value = "move_from_ability")]
        MoveFromAbility = 17,

        /// <summary>
        /// The JSON text is kill_card, which does not follow the member's name, so search the data
        /// for that text.
        /// </summary>
        [EnumMember(Value = "kill_card")]
        MarkCardForDeath = 18,

        [EnumMember(Value = "seduce_and_move_card")]
        SeduceAndMoveCard = 19,

        [EnumMember(Value = "has_seduced_flag")]
        HasSeducedFlag = 20,

        /// <summary>
        /// The text has a suffix that the name lacks, which also keeps it distinct from
        /// VFXParameters.Transform, whose value is "transform".
        /// </summary>
        [EnumMember(Value = "transform_card")]
        Transform = 21,

        [EnumMember(Value = "blocking_placement")]
        BlockingPlacement = 22,

        /// <summary>
        /// Scoring is split into four triggers, two for slots and two for abilities, so code that
        /// must react to all of them has to test the values 23 to 26.
        /// </summary>
        [EnumMember(Value = "score_points_prince_slot")]
        ScorePointsPrinceSlot = 23,

        [EnumMember(Value = "score_points_other_slot")]
        ScorePointsOtherSlot = 24,

        [EnumMember(Value = "score_points_ability_combo")]
        ScorePointsAbilityCombo = 25,

        [EnumMember(Value = "score_points_ability_single")]
        ScorePointsAbilitySingle = 26,

        /// <summary>
        /// A new member can take the next free number, 28, with a text of its own. Reusing a number
        /// would make two names equal, and the converter could not tell them apart when writing.
        /// </summary>
        [EnumMember(Value = "stats_protected")]
        StatsProtected = 27,
    }

    /// <summary>Keys of a match effect's parameters.</summary>
    public static class VFXParameters
    {
        /// <summary>
        /// Whoever fills a parameter and whoever reads it must use the same constant, since a key
        /// typed by hand with one letter different still compiles but is another key.
        /// </summary>
        public const string Standalone = "standalone";
        public const string ViewModel = "view_model";
        public const string IncludeOutOfPlayCards = "include_out_of_play_cards";
        public const string ActiveAbility = "active_ability";
        public const string ChannellingAbility = "channelling_ability";
        public const string BoardCardLocator = "board_card_locator";
        public const string HandCardLocator = "hand_card_locator";
        public const string SlotLocator = "slot_locator";
        public const string LineEffectBuilder = "line_effect_builder";
        /// <summary>
        /// The capital S is part of the key, so refer to the constant rather than typing the text.
        /// </summary>
        public const string AudioService = "audio_Service";
        public const string Transform = "transform";
        public const string VisualsTransform = "visuals_transform";
        public const string AnimationSpeed = "animation_speed";
        public const string SlotId = "slot_id";
        public const string IsPlayer = "is_player";
        public const string InConflict = "in_conflict";
        /// <summary>
        /// Position, rotation and local scale have a key each, so a complete target pose takes
        /// three entries.
        /// </summary>
        public const string TargetPosition = "target_position";
        public const string TargetRotation = "target_rotation";
        public const string TargetLocalScale = "target_local_scale";
        public const string FullCardViewModel = "full_card_view_model";
        /// <summary>
        /// Not interchangeable with the start and end keys that follow: each has its own text, so a
        /// model filed under one is not filed under the others.
        /// </summary>
        public const string FullCardModel = "full_card_model";
        public const string StartFullCardModel = "start_full_card_model";
        public const string EndFullCardModel = "end_full_card_model";
        public const string LineStart = "line_start";
        public const string LineEnd = "line_end";
        public const string CardTrigger = "card_trigger";
        public const string AudioId = "audio_id";
        public const string IsAttacking = "is_attacking";
        public const string TriggerTemplate = "trigger_template";
        public const string MatchService = "match_service";
        public const string VfxId = "vfx_id";
        public const string WinningCard = "winning_card";
        public const string LosingCards = "losing_cards";
        public const string RepeatCount = "repeat_count";
        public const string UseStartEndCards = "use_start_end_cards";
        /// <summary>
        /// The two keys ending in _ref are separate from StartCard and EndCard; filling one pair
        /// does not fill the other.
        /// </summary>
        public const string StartCardRef = "start_card_ref";
        public const string EndCardRef = "end_card_ref";
        public const string StartCard = "start_card";
        public const string EndCard = "end_card";
        public const string StartSlotId = "start_slot_id";
        public const string EndSlotId = "end_slot_id";
        public const string ScoreIncrement = "score_increment";
        public const string PlayerScore = "player_score";
        public const string OpponentScore = "opponent_score";
        public const string BlockOnHighlight = "block_on_highlight";
        public const string HoveringState = "hovering_state";
        /// <summary>
        /// Slots, placement slots and cards are keyed separately, so setting one of the three says
        /// nothing about the other two.
        /// </summary>
        public const string UseHoveringStateSlots = "use_hovering_state_slots";
        public const string UseHoveringStatePlacementSlots = "use_hovering_state_placement_slots";
        public const string UseHoveringStateCards = "use_hovering_state_cards";
        public const string IsScoringContainer = "is_scoring_container";
        public const string CardUid = "card_uid";
    }
}

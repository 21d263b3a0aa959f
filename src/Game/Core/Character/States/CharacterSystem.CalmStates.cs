/*
 * Runs the peaceful part of a villager's life as a state machine. Enter sets a target or a
 * deadline, Update returns the next state or null to stay, and Exit starts a cooldown. The states
 * keep nothing about a villager in themselves: everything lies on the Character, with deadlines as
 * absolute times compared with Time.Now. Idle is the hub, from which resting, eating, greeting and
 * wandering begin and to which they return. The order of the tests in an Update is their priority,
 * and a hit comes first.
 */
namespace Tamberlyn.Game;

/// <summary>Standing, wandering, leaving the water, healing, eating and greeting.</summary>
public sealed partial class CharacterSystem
{
    /// <summary>Seconds between two meals, and between two healing rests.</summary>
    static readonly FloatRange restPeriod = new(10, 15);

    sealed class IdleState() : ServerState(CharacterState.Idle, "IdleState")
    {
        /// <summary>
        /// Squared, so no root is needed; it stands for about 2.45 blocks.
        /// </summary>
        const float GreetingDistanceSq = 6;

        static readonly FloatRange seconds = new(3, 5);

        protected override void Enter(Character character)
        {
            character.idleTime = Time.Now + seconds.PickRandom();
            // A tree may have grown, or a block been placed, where it stands.
            if (character.HasEntity)
                character.TryLeaveBlocks();
        }

        protected override ServerState? Update(Character character)
        {
            if (character.WasJustHit)
                return damagedState;
            Predict(character);
            if (character.IsDrowning)
                return drownState;
            // Tested before eating, greeting and wandering, so a hurt villager rests first.
            if (IsNeedToRestoreHealth(character, character.data.restoreHealthThreshold))
                return careBodyState;
            // Reached only when no rest is due now. A deadline that has passed is drawn anew: at
            // time 100 it moves to between 110 and 115.
            if (character.caringPeriodTime < Time.Now)
                character.caringPeriodTime = Time.Now + restPeriod.PickRandom();
            if (MustMakeRoom(character))
                return makeRoomState;
            if (character.eatingPeriodTime < Time.Now)
                return eatFoodState;
            if (WantsToGreet(character))
                return greetingPlayerState;
            if (character.idleTime < Time.Now)
                return wanderState;
            // Looked for last, so any change of state above goes ahead of a fight in this update.
            LookForEnemy(character);
            return HasEnemy(character) ? madState : null;
        }

        static bool WantsToGreet(Character character)
        {
            if (character.IsDangerous() || character.greetingCooldownTime > Time.Now)
                return false;
            // Stored even if the player turns out to be too far away; each check that gets here
            // overwrites it.
            character.nearPlayer = PlayerEntity.GetClosestAlivePlayerToPointAdventure(character.Position).Player;
            // Height is ignored. A player 2 blocks away along X and 1 along Z gives 4 + 1 = 5 and
            // is greeted; 2 and 2 give 8 and are not.
            return character.nearPlayer is { } player && ((player.Transform.Position - character.Position) with { Y = 0 }).LengthSquared() < GreetingDistanceSq;
        }
    }

    class WanderState() : ServerState(CharacterState.Wander, "WanderState")
    {
        const int MaxDistance = 7;

        /// <summary>By day, villagers who are further than this from their market square walk towards it.</summary>
        const float SquareRadius = 8;

        /// <summary>
        /// Prey is walked to directly. Otherwise the stroll is 1 to 7 blocks long, as Next leaves
        /// out its upper bound, and its end is clamped to the villager's area, which does not limit
        /// the way to prey.
        /// </summary>
        protected override void Enter(Character character) =>
            character.FindWaypointsToTargetPoint(character.prey?.Transform.Position
                ?? character.stats.ClampToArea(character.Position + GetDirection(character) * Random.Shared.Next(1, MaxDistance + 1)));

        static Vector3 GetDirection(Character character)
        {
            var direction = Agent.GetRandomDirection();
            // Hostile kinds, any time but day, a missing day cycle and a villager without a square
            // all leave the direction random.
            if (character.data.IsHostile || LightDayNight.Instance is not { timesOfDay: LightDayNight.TimesOfDay.Day } || VillageSystemStandard.FindSquare(character.stats) is not { } square)
                return direction;
            // Height is dropped, so only the distance on the ground counts. Normalizing happens
            // only beyond 8 blocks, so the vector is never zero. A random direction of length 1 at
            // right angles to the way turns it by about 35 degrees.
            var way = (square.Center - character.Position) with { Y = 0 };
            // Not quite straight, to get around houses.
            return way.Length() > SquareRadius ? Vector3.Normalize(Vector3.Normalize(way) + direction * 0.7f) : direction;
        }

        protected override ServerState? Update(Character character)
        {
            if (character.WasJustHit)
                return damagedState;
            // Checked before moving, unlike in idle, so a wanderer breaks off its walk as soon as
            // it has an enemy.
            LookForEnemy(character);
            if (HasEnemy(character))
                return madState;
            Predict(character);
            if (character.IsDrowning)
                return drownState;
            character.MovingToTarget(character.Position);
            if (MustMakeRoom(character))
                return makeRoomState;
            // Being stuck ends the walk just as arriving does; the next Enter then picks a new
            // target instead of pushing on.
            return character.IsPathFinished || character.CheckStuck() ? idleState : null;
        }
    }

    /// <summary>Swims to the shore.</summary>
    sealed class DrownState() : ServerState(CharacterState.Drown, "DrownState", isAccelerated: true)
    {
        /// <summary>After this long it looks for a shore again.</summary>
        const float MaxSeconds = 8;

        /// <summary>
        /// Here idleTime is the deadline for the swim, not for standing.
        /// </summary>
        protected override void Enter(Character character) => (character.targetPoint, character.idleTime) = (character.FindGroundPoint(), Time.Now + MaxSeconds);

        protected override ServerState? Update(Character character)
        {
            if (character.WasJustHit)
                return damagedState;
            Predict(character);
            // Running out of time is how the search is repeated: idle sends a villager that is
            // still drowning straight back here, and Enter finds a new point.
            return !character.IsDrowning || character.idleTime < Time.Now ? idleState : null;
        }
    }

    /// <summary>Stands, whatever happens, until something else changes the state.</summary>
    sealed class TraderState() : ServerState(CharacterState.Trader, "TraderState")
    {
        internal override void Predict(Character character) { }

        protected override ServerState? Update(Character character)
        {
            // The target follows its own position, so there is never anywhere left to walk to.
            character.targetPoint = character.Position;
            return null;
        }
    }

    /// <summary>Rests to regain health.</summary>
    sealed class CareBodyState() : ServerState(CharacterState.Care, "CareBodyState")
    {
        protected override void Enter(Character character) => character.caringTime = Time.Now + character.data.caringTime;

        protected override ServerState? Update(Character character)
        {
            if (character.WasJustHit)
                return damagedState;
            var (data, stats) = (character.data, character.stats);
            // Must precede the division below: with a caringTime of 0 the deadline has already
            // passed, and the state ends here.
            if (character.caringTime <= Time.Now)
                return idleState;
            // Spreads a share of full health over the whole rest. With a value of 0.5, 100 health
            // and 5 seconds, it adds 10 a second, or 50 in all, and stops at the maximum.
            stats.health = MathF.Min(stats.health + data.restoreHealthValue * data.health / data.caringTime * Time.Delta, data.health);
            return stats.health >= data.health ? idleState : null;
        }

        protected override void Exit(Character character)
        {
            // Set on leaving, so a rest cut short by a hit also delays the next one.
            character.caringPeriodTime = Time.Now + restPeriod.PickRandom();
            // Update changes only the local stats; the result is sent once here rather than at
            // every step. The entity may be gone by now.
            character.entity.OrNull()?.SetCharacterCurrentHealthLPC(character.stats.health);
        }
    }

    sealed class EatFoodState() : ServerState(CharacterState.Eat, "EatFoodState")
    {
        protected override void Enter(Character character)
        {
            character.eatingTime = Time.Now + character.data.eatingTime;
            // Potions are filtered out. Without any food the pattern fails, which avoids indexing
            // an empty array, and the villager eats with its hand unchanged.
            if (Array.FindAll(InventoryDataBase.FoodAndPotions, static item => item is ItemData { type: ItemType.Food }) is { Length: > 0 } foods)
                character.TakeItemInHand(foods[Random.Shared.Next(foods.Length)].GetID());
        }

        /// <summary>
        /// The need to make room leads through idle, which makes the same test and moves on from
        /// there.
        /// </summary>
        protected override ServerState? Update(Character character) => character.WasJustHit ? damagedState : character.eatingTime < Time.Now || MustMakeRoom(character) ? idleState : null;

        protected override void Exit(Character character)
        {
            character.eatingPeriodTime = Time.Now + restPeriod.PickRandom();
            // Does no harm if no food was taken: the villager just shows its own item again.
            character.entity.OrNull()?.ReleaseItem();
        }
    }

    sealed class GreetingPlayerState() : ServerState(CharacterState.Greeting, "GreetingPlayerState")
    {
        const float Seconds = 3, CooldownSeconds = 10;

        protected override void Enter(Character character) => character.greetingTime = Time.Now + Seconds;

        protected override ServerState? Update(Character character)
        {
            if (character.WasJustHit)
                return damagedState;
            // The greeting also ends early if the player dies or is gone.
            if (character.greetingTime < Time.Now || GetLivingPlayer(character) is not { } player)
                return idleState;
            if (MustMakeRoom(character))
                return makeRoomState;
            // Repeated at every update, so the villager keeps facing a player who walks around it.
            character.RotateAt(player.Transform.Position - character.Position);
            return null;
        }

        /// <summary>
        /// Counts from the end, however the greeting ended. One that starts at 100 and runs its
        /// full time is over just after 103, and WantsToGreet refuses another until about 113.
        /// </summary>
        protected override void Exit(Character character) => character.greetingCooldownTime = Time.Now + CooldownSeconds;
    }
}

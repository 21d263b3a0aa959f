/*
 * Decides on the master how a villager reacts to hits, chases, strikes and flees. Each state is
 * one instance shared by all villagers, so targets, timers and flags live on the Character. Update
 * runs its checks in order of priority and returns the state to hand over to, or null to stay. A
 * hit leads from chase or flight into the damaged state, which after a short pause picks fear,
 * anger or idleness.
 */
namespace Tamberlyn.Game;

/// <summary>Being hit, attacking and fleeing.</summary>
public sealed partial class CharacterSystem
{
    /// <summary>The reaction to a hit.</summary>
    sealed class DamagedState() : ServerState(CharacterState.Damaged, "DamagedState")
    {
        const float Seconds = 0.1f;

        // It may search at once, or quick hits would keep it from ever striking back.
        protected override void Enter(Character character) => (character.damagedTimeout, character.damagedTime, character.enemyTime) = (Seconds, 0, 0);

        protected override ServerState? Update(Character character)
        {
            // Further hits hurt, but don't prolong the reaction.
            character.damagedTime = 0;
            Predict(character);
            if (character.damagedTimeout > 0)
            {
                // With updates 0.04 s apart, 0.1 falls to 0.06, 0.02 and -0.02, so the fourth
                // update makes the choice.
                character.damagedTimeout -= Time.Delta;
                return null;
            }
            if (!character.IsDangerous() || !HasHealth || character.isHitByAccident)
                return scaredState;
            TrySetEnemyPlayer(character);
            if (HasEnemy(character))
                return madState;
            // A target that HasEnemy turned down would otherwise keep its slot, and
            // TrySetEnemyPlayer only fills empty ones.
            character.ClearTargets();
            return idleState;
        }
    }

    /// <summary>Chases and attacks its target bot, or else the nearest player.</summary>
    sealed class MadState() : ServerState(CharacterState.Mad, "MadState", isAccelerated: true)
    {
        /// <summary>How long the anger outlasts a target that is beyond <see cref="FarPlayerDistance"/>.</summary>
        const float AngerSeconds = 3;

        protected override void Enter(Character character)
        {
            // Replaces the player found by the earlier search, at whatever distance, but leaves
            // targetBot alone.
            character.targetPlayer = character.nearPlayer = PlayerEntity.FindVictim(character).Player;
            (character.madTime, character.isScaryTarget) = (AngerSeconds, false);
        }

        protected override ServerState? Update(Character character)
        {
            if (!HasHealth || (character.nearPlayer.OrNull() ?? PlayerEntity.Instance) is { IsInvincible: true })
                return scaredState;
            var (bot, player) = (GetLivingBot(character), GetLivingPlayer(character));
            if ((bot?.Transform ?? player?.Transform)?.Position is not { } target)
                return idleState;
            // Begin sets isSteady when anger follows directly on the damaged state. Such a chase
            // drops further hits here, before the check below can interrupt it.
            if (character.isSteady)
                character.damagedTime = 0;
            if (character.WasJustHit)
                return damagedState;
            // Without a living player the comparison is null == false, which is false, so a chase
            // after a bot goes on.
            if (player?.IsOpenTo(character) == false)
                return idleState;
            var distance = Vector3.Distance(character.Position, target);
            // Only time spent beyond 32 counts: 3 s at distance 40 end the chase, but one update
            // at 32 or less restores the full 3 s.
            character.madTime = distance > FarPlayerDistance ? character.madTime - Time.Delta : AngerSeconds;
            if (character.madTime <= 0)
                return idleState;
            Predict(character);
            // During the cooldown it neither strikes nor pursues, and UpdatePhysics keeps it
            // standing.
            if (!IsAttackAvailable(character))
                return null;
            // A target in range but behind an obstacle is pursued further. With a living bot the
            // player is passed as null, so one strike hurts only one of them.
            if (distance <= character.data.attackRange && Agent.IsLineFree(character.Center, target + Vector3.UnitY * character.Size.Y))
                Attack(character, target, bot, bot is null ? player : null);
            else
                character.Pursue(target);
            return null;
        }

        protected override void Exit(Character character) => character.ClearTargets();

        static void Attack(Character character, Vector3 target, BotController? bot, PlayerEntity? player)
        {
            var data = character.data;
            // Else it would walk on into the target, where it can be neither seen nor hit.
            character.targetPoint = character.Position;
            character.RotateAt(target - character.Position);
            character.entity!.AttackLPC(player);
            bot?.TakeDamageForceCharacterLPC(data.damage, 0, 0, isPlayerAttack: false);
            player?.TakeDamagePlayerLPC(data.GetTranslatedTitle(), data.damage, direction: 0, force: 0, damagerSource: PlayerEntity.DamagerSource.Character);
        }
    }

    /// <summary>Flees from the nearest player for a few seconds.</summary>
    sealed class ScaredState() : ServerState(CharacterState.Scared, "ScaredState", isAccelerated: true)
    {
        /// <summary>
        /// Added to the current time on entry, so scaredTime is a deadline, whereas madTime is a
        /// remainder that counts down.
        /// </summary>
        static readonly FloatRange seconds = new(3, 5);

        protected override void Enter(Character character)
        {
            (character.scaredTime, character.isScaryTarget) = (Time.Now + seconds.PickRandom(), true);
            character.nearPlayer = PlayerEntity.GetClosestAlivePlayerToPointAdventure(character.Position).Player;
        }

        protected override ServerState? Update(Character character)
        {
            // The player comes first here and the bot is the fallback, the reverse of the choice
            // in MadState.
            if ((GetLivingPlayer(character)?.Transform ?? GetLivingBot(character)?.Transform) is not { } threat)
                return idleState;
            if (character.WasJustHit)
                return damagedState;
            Predict(character);
            if (character.IsDrowning)
                return drownState;
            if (character.scaredTime <= Time.Now)
                return idleState;
            // The upper bound is exclusive, so the point lies 5 to 9 away. With the threat at X 2,
            // the villager at X 5 and a draw of 7, it is X 12.
            character.Flee(character.Position + Steering.Normalize(character.Position - threat.Position) * Random.Shared.Next(5, 10));
            return null;
        }

        protected override void Exit(Character character) => character.ClearTargets();
    }
}

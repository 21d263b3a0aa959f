namespace Tamberlyn.Game;

/// <summary>Whom a villager is hostile to, and its attacks.</summary>
public sealed partial class CharacterSystem
{
    /// <summary>The distance within which it notices an enemy, and beyond which it gives up a chase.</summary>
    const float FarPlayerDistance = 32;

    const float EnemySearchSeconds = 1;

    public static bool IsAgressionDayTime => CreatureSystem.IsAgressionDayTime;

    /// <summary>The first night is peaceful, so that newcomers live to see a second one.</summary>
    internal static bool IsRobberTime => IsAgressionDayTime && LightDayNight.Instance is { IsFirstNight: false };

    static bool HasHealth => WorldEntity.Instance is { modeData.noHealth: false };

    /// <summary>Makes it angry at the nearest player and the nearest bot in range, unless it has such a target already. It searches once a second.</summary>
    public static void TrySetEnemyPlayer(Character character)
    {
        if (Time.Now < character.enemyTime)
            return;
        character.enemyTime = Time.Now + EnemySearchSeconds;
        if (!character.nearPlayer.Exists())
        {
            var (player, distance) = PlayerEntity.FindVictim(character);
            if (player is null)
                return;
            if (distance <= FarPlayerDistance)
                (character.nearPlayer, character.madTime) = (player, 1);
        }
        if (!character.targetBot.Exists() && BotsSystem.GetClosestBot(character.Position) is ({ } bot, <= FarPlayerDistance))
            (character.targetBot, character.madTime) = (bot, 1);
    }

    public static bool IsAttackAvailable(Character character) => character.attackCDTime < Time.Now;

    /// <summary>Whether it is hurt and a rest is due, or its health is below that share of the maximum.</summary>
    public static bool IsNeedToRestoreHealth(Character character, float valueToRestore) =>
        character.stats.health < character.data.health * (character.caringPeriodTime < Time.Now ? 1 : valueToRestore);

    /// <summary>Whether it is angry and has a target that it can hurt.</summary>
    static bool HasEnemy(Character character) => character.madTime > 0 && character.IsDangerous() && HasHealth
        && (GetLivingBot(character) is not null || GetLivingPlayer(character) is { IsInvincible: false });

    static PlayerEntity? GetLivingPlayer(Character character) => character.nearPlayer.OrNull() is { isNetDied: false } player ? player : null;

    static BotController? GetLivingBot(Character character) => character.targetBot.OrNull() is { stateData.IsDead: false } bot ? bot : null;

    /// <summary>Robbers look for victims at night.</summary>
    static void LookForEnemy(Character character)
    {
        if (character.data.behaviourType != CharacterData.CharacterBehaviourType.Enemy || Time.Now < character.enemyTime)
            return;
        // A target that could not be attacked must not hide the others.
        character.ClearTargets();
        if (IsRobberTime)
            TrySetEnemyPlayer(character);
    }
}

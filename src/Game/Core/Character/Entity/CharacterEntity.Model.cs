namespace Tamberlyn.Game;

/// <summary>The model, hit box, footsteps and burning.</summary>
public sealed partial class CharacterEntity
{
    const int BurningDamage = 1;

    // Name labels are smaller than a player's and fade sooner, or they would cover a village.
    const float LabelAppearDistance = 16, LabelFullVisionDistance = 10, LabelScale = 0.7f;

    static readonly Vector3 hitBoxSize = new(0.76f, 1.7f, 0.6f);

    public CharacterSMR characterSMR = null!;
    public BoxCollider boxCollider = null!;

    readonly AgentFootsteps footsteps = new();
    AgentBurning burning = null!;
    DeathCameraController? deathCameraController;

    public CharacterHealthBar HealthBar { get; private set; } = null!;

    public bool IsBurning => burning.IsBurning;

    /// <summary>Gives the model its kind's look. A random look is drawn only once, and then saved with the villager. Master only.</summary>
    internal void InitSmr()
    {
        characterSMR.Init(character.data);
        if (character.isCustomized)
            return;
        character.customizationStats.SetSkinIndexes(characterSMR.GetSkinIndexes());
        character.isCustomized = character.data.isRandomSkin;
    }

    /// <summary>Shows the item that a player has given it, or else its kind's.</summary>
    internal void ShowOwnItem()
    {
        characterSMR.ReleaseItemFromHand();
        if (character.customizationStats.itemInHandId is not 0 and var id)
            characterSMR.SetItemInHand(NetworkManager.GetDataById(id));
        else
            characterSMR.TryShowItemInHand();
    }

    /// <summary>Everything but behaviour and animation that belongs to a logic update.</summary>
    internal void UpdateAction()
    {
        if (characterSMR.isModelTurnedOn)
            footsteps.Update(character.Position, isMoving: pose is Pose.Walk or Pose.Run, character.data.audio.movement);
        burning.Update();
    }

    internal void TryTakeFireDamage() => burning.TryTakeFireDamage();

    internal void TryBeAffectedByLava() => burning.TryBeAffectedByLava();

    void SpawnModel()
    {
        var body = characterGO.Transform;
        characterSMR = character.data.spawnPrefab!.Instantiate(body).Get<CharacterSMR>()!;
        (characterSMR.Label.AppearDistance, characterSMR.Label.FullVisionDistance) = (LabelAppearDistance, LabelFullVisionDistance);
        characterSMR.Label.Transform.LocalScale *= LabelScale;
        cac.SetAnimator(animator = characterSMR.Animator);
        HealthBar = CharacterHealthBar.Build(body, () => character.stats.health / character.data.health);
        burning = new AgentBurning(character, body, TakeBurningDamage, BurningDamage);
    }

    /// <summary>The box by which a villager or bot is aimed at.</summary>
    internal static BoxCollider BuildHitBox(Transform parent)
    {
        var box = new SceneObject("Collider", parent).Add<BoxCollider>();
        (box.Center, box.Size) = (Vector3.UnitY * hitBoxSize.Y / 2, hitBoxSize);
        return box;
    }

    void SpawnCollider() => boxCollider = BuildHitBox(characterGO.Transform);

    void TakeBurningDamage(int damage, float kickDirection, float kickForce) => HitFor(null, () =>
    {
        if (kickForce > 0)
            TakeDamageForceCharacterLPC(damage, kickDirection, kickForce);
        else
            TakeDamageCharacterLPC(damage);
    });

    void SpawnHitParticle() => ParticleManager.SpawnHitParticle(Transform.Position + Vector3.UnitY);
}

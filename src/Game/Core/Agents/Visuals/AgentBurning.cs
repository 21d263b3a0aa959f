namespace Tamberlyn.Game;

/// <summary>Damage from standing in fire, and the burning that follows lava. Every peer near the agent shows the flames, but only the master hurts it.</summary>
/// <param name="takeDamage">Receives the damage and the yaw and force of the knock-back. Called on the master.</param>
public sealed class AgentBurning(Agent agent, Transform parent, Action<int, float, float> takeDamage, int burningDamage = AgentBurning.DefaultBurningDamage)
{
    public const string EffectPath = "Prefabs/Effects/BurningEffect";

    const int FireDamage = 1, DefaultBurningDamage = 2;
    const float DamageInterval = 1, BurningDuration = 5;

    float fireDamageTime;
    float burningDamageTime;
    float burningEndTime;
    SceneObject? effect;

    public bool IsBurning => effect is not null;

    /// <summary>At 1 the flames fit a person.</summary>
    public float EffectScale { get; init; } = 1;

    public static void RegisterTemplate() => Template.Register(EffectPath, static () => LoopingEffect.Load("Burning").Create());

    public void TryTakeFireDamage()
    {
        if (Time.Now < fireDamageTime)
            return;
        fireDamageTime = Time.Now + DamageInterval;
        if (Agent.GetBlock(agent.Cell) == BlockDataBase.FireID)
            Hurt(FireDamage, Random.Shared.NextSingle() * 360, 1);
    }

    public void TryBeAffectedByLava()
    {
        if (Agent.GetBlock(agent.Cell) != BlockDataBase.LavaID)
            return;
        burningEndTime = Time.Now + BurningDuration;
        if (IsBurning)
            return;
        effect = Assets.Load<Template>(EffectPath)!.Instantiate(parent);
        effect.Transform.LocalScale = new(EffectScale);
        burningDamageTime = Time.Now;
        Hurt(burningDamage, Random.Shared.NextSingle() * 360, 1);
    }

    /// <summary>Continues a burning that has begun.</summary>
    public void Update()
    {
        if (!IsBurning || Time.Now < burningDamageTime)
            return;
        if (Time.Now >= burningEndTime)
        {
            EngineObject.Destroy(effect);
            effect = null;
            return;
        }
        burningDamageTime = Time.Now + DamageInterval;
        Hurt(burningDamage, 0, 0);
    }

    void Hurt(int damage, float kickDirection, float kickForce)
    {
        if (NetworkManager.IsMasterClient)
            takeDamage(damage, kickDirection, kickForce);
    }
}

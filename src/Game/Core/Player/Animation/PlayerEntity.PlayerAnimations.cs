namespace Tamberlyn.Game;

public sealed partial class PlayerEntity
{
    // The member names of these enums are the animators' parameter and state names.
    /// <summary><see cref="NetworkPoses"/> holds a bit for each, so new ones go to the end.</summary>
    public enum ModelBool
    {
        IsDead, IsWalking, IsRunning, IsFlying, IsJump, IsGrounded, IsCrouched, IsSwimming, IsEating, IsMounted, IsSleeping,
        IsSitingInChair, IsSmithing, IsAlcheming, IsPedals, IsHeadShake, IsKickFoot, IsHello,
    }

    public enum ModelAnimation { Idle }

    public enum ModelFloat { Speed }

    public enum HandsBool { IsEat, IsEating, IsFill, IsFilling }

    public enum HandsTrigger { Attack }

    public enum HandsFloat { HorizontalSpeed }

    /// <summary>The two animators of a player, addressed by enum. A missing animator is skipped.</summary>
    public sealed class PlayerAnimations
    {
        const int LayerCount = 2;

        /// <summary>Animator of the third-person model.</summary>
        public Animator? model;

        /// <summary>Animator of the first-person arm.</summary>
        public Animator? hands;

        public bool GetModelBool(ModelBool name) => model.Exists() && model.GetBool(Get(name));

        public float GetModelFloat(ModelFloat name) => model.Exists() ? model.GetFloat(Get(name)) : 0;

        public void UpdateModelBool(ModelBool name, bool value) => model.OrNull()?.SetBool(Get(name), value);

        public void UpdateModelFloat(ModelFloat name, float value) => model.OrNull()?.SetFloat(Get(name), value);

        public void SetModelTrigger(string name) => model.OrNull()?.SetTrigger(name);

        public void SetHandsBool(HandsBool name, bool value) => hands.OrNull()?.SetBool(Get(name), value);

        public void SetHandsTrigger(HandsTrigger name) => hands.OrNull()?.SetTrigger(Get(name));

        public void SetHandsFloat(HandsFloat name, float value) => hands.OrNull()?.SetFloat(Get(name), value);

        public void Play(ModelAnimation state, float normalizedTime = 0) => Play(Get(state), normalizedTime);

        /// <summary>Plays a state on the whole body.</summary>
        public void Play(string state, float normalizedTime = 0)
        {
            for (var layer = 0; layer < LayerCount; layer++)
                model.OrNull()?.Play(state, layer, normalizedTime);
        }

        /// <summary>In seconds.</summary>
        public float GetCurrentAnimationLength() => model.OrNull()?.GetState() is { } state ? state.Length * state.Speed * state.SpeedMultiplier : 0;

        public void SetActive(bool value)
        {
            model.OrNull()?.Enabled = value;
            hands.OrNull()?.Enabled = value;
        }

        /// <summary>The runtime caches enum names, so this does not allocate.</summary>
        static string Get<T>(T value) where T : struct, Enum => Enum.GetName(value)!;
    }
}

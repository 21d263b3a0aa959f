using System.Reflection;
using System.Reflection.Emit;

namespace Tamberlyn.Common;

/// <summary>
/// Compiles code before its first call, so that a rare event such as an explosion does not stall its frame in the JIT compiler.
/// It follows the calls in the IL and runs none of the code, not even static constructors.
/// </summary>
sealed class JitWarmup
{
    const BindingFlags Declared = BindingFlags.Instance | BindingFlags.Static | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly;

    /// <summary>The first byte of every two-byte opcode.</summary>
    const byte OpCodePrefix = 0xFE;

    /// <summary>Generic code can instantiate itself without end.</summary>
    const int MaxMethods = 10_000;

    static readonly Dictionary<short, OperandType> operandTypes =
        typeof(OpCodes).GetFields().Select(static field => (OpCode)field.GetValue(null)!).ToDictionary(static code => code.Value, static code => code.OperandType);

    readonly HashSet<MethodBase> seen = [];
    readonly Queue<MethodBase> pending = [];

    /// <summary>Compiles the given methods, those of the given types, and what they call. Slow; call it on a worker.</summary>
    public static void Compile(params MemberInfo[] roots)
    {
        var warmup = new JitWarmup();
        foreach (var method in roots.SelectMany(static root => root is Type type ? type.GetMethods(Declared) : [(MethodInfo)root]))
            warmup.Enqueue(method);
        while (warmup.pending.TryDequeue(out var method))
            warmup.Visit(method);
    }

    /// <summary>The framework is precompiled, except for generic code over value types.</summary>
    static bool NeedsJit(MethodBase method) =>
        method.Module.Name.StartsWith(nameof(Tamberlyn), StringComparison.Ordinal) || Array.Exists(GetTypeArguments(method), static type => type.IsValueType);

    static Type[] GetTypeArguments(MethodBase method) => [.. method.DeclaringType!.GenericTypeArguments, .. method.IsGenericMethod ? method.GetGenericArguments() : []];

    static int GetOperandSize(OperandType type, byte[] il, int offset) => type switch
    {
        OperandType.InlineNone => 0,
        OperandType.ShortInlineBrTarget or OperandType.ShortInlineI or OperandType.ShortInlineVar => 1,
        OperandType.InlineVar => 2,
        OperandType.InlineI8 or OperandType.InlineR => 8,
        OperandType.InlineSwitch => 4 + 4 * BitConverter.ToInt32(il, offset),
        _ => 4,
    };

    void Enqueue(MethodBase method)
    {
        if (seen.Count < MaxMethods && !method.ContainsGenericParameters && NeedsJit(method) && seen.Add(method))
            pending.Enqueue(method);
    }

    void Visit(MethodBase method)
    {
        if (method.GetMethodBody()?.GetILAsByteArray() is not { } il)
            return;
        RuntimeHelpers.PrepareMethod(method.MethodHandle, Array.ConvertAll(GetTypeArguments(method), static type => type.TypeHandle));
        for (var offset = 0; offset < il.Length;)
        {
            var code = il[offset++];
            var operand = operandTypes[code == OpCodePrefix ? (short)(code << 8 | il[offset++]) : code];
            if (operand == OperandType.InlineMethod)
                Enqueue(method.Module.ResolveMethod(
                    BitConverter.ToInt32(il, offset), method.DeclaringType!.GenericTypeArguments, method.IsGenericMethod ? method.GetGenericArguments() : null)!);
            offset += GetOperandSize(operand, il, offset);
        }
    }
}

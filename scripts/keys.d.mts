export function readBundle(file?: string): {
  texts: Record<string, { value: string; args: number }>;
  countries: [code: string, name: string][];
};

export function placeholders(text: string): number[];

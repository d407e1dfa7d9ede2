// All that the rules may use beyond the language: browsers and Node both have it.
declare function atob(base64: string): string;
declare function btoa(bytes: string): string;
declare function structuredClone<T>(value: T): T;
